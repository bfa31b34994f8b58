#include "game/ui/windows/UIView.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/foundation/StateMachine.h"
#include "game/ui/windows/UIContext.h"

namespace ui {

void UIView::Describe(engine::Description<UIView>& d) {
  d.Field("viewName", &UIView::viewName);
  d.Field("component", &UIView::component).Optional();
  d.Operation<UIView>("Event", &UIView::Event);
}

void UIView::OnCreate() {
  if (!component) component = Owner().Components().front().get();
  UIContext::Register(*this);
}

void UIView::OnDestroy() {
  UIContext::Unregister(*this);
}

const std::string& UIView::ViewName() const {
  if (!viewNameArgument.empty()) return viewNameArgument;
  return viewName.empty() ? Owner().Name() : viewName;
}

void UIView::Event(const std::string& view) {
  viewNameArgument = view;
  app::App::FSM().UIEvent(ViewName());
}

}  // namespace ui
