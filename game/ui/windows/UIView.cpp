#include "game/ui/windows/UIView.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"

namespace ui {

void UIView::Describe(engine::Description<UIView>& d) {
  d.Field("viewName", &UIView::viewName);
  d.Operation("Event", &UIView::Event);
}

void UIView::Event() {
  app::App::FSM().UIEvent(viewName);
}

}  // namespace ui
