/*
 * Asks AccessTo anew for each query, so the button unlocks without being told.
 */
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

bool EventSender::Interactable() const {
  return AccessTo(event).IsOpen();
}

std::string EventSender::DisabledReason() const {
  return AccessTo(event).WhyNot();
}

// Doesn't check access itself; the lock acts only through Interactable.
void EventSender::Send() {
  app::App::FSM().Event(event);
}

}  // namespace ui
