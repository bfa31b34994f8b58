/*
 * Hands the event stored in this component to the app's state machine when the control calls for
 * it.
 */
#include "game/ui/windows/UIView.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"

namespace ui {

void UIView::Describe(engine::Description<UIView>& d) {
  FIELDS(event);
  OPERATIONS(Event);
}

void UIView::Event() {
  app::App::FSM().Event(event);
}

}  // namespace ui
