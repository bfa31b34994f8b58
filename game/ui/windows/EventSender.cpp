#include "game/ui/windows/EventSender.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/windows/Places.h"

namespace ui {

void EventSender::Describe(engine::Description<EventSender>& d) {
  FIELDS(event);
  FUNCTIONS(Send);
}

std::string EventSender::DisabledReason() const {
  return AccessTo(event).whyNot;
}

void EventSender::Send() {
  app::App::FSM().Event(event);
}

}  // namespace ui
