/*
 * Keeps a list of registered views and finds them by the type of the component they view together
 * with a name. Register checks the list first and leaves out a view whose pair is already taken.
 */
#include "game/ui/windows/UIContext.h"

#include <algorithm>
#include <vector>

#include "engine/core/PerWorld.h"
#include "engine/scene/Object.h"
#include "game/foundation/Log.h"
#include "game/ui/windows/UIView.h"

namespace ui {

namespace {
// The list doesn't own the views, so each has to be unregistered before it is destroyed.
engine::PerWorld<std::vector<UIView*>> views;
}

void UIContext::Register(UIView& view) {
  const engine::Component& component = view.ViewedComponent();
  const std::string& name = component.Owner().Name();
  if (Exists(typeid(component), name)) {
    LOG_ERROR("Trying to register existing component type:{}, name:{}.", engine::TypeName(typeid(component)), name);
    return;
  }
  views->push_back(&view);
}

void UIContext::Unregister(UIView& view) {
  // Does nothing for a view that isn't listed, such as one that Register has refused.
  std::erase(*views, &view);
}

bool UIContext::Exists(const std::type_info& type, const std::string& name) {
  return std::ranges::any_of(*views, [&](const UIView* view) {
    const engine::Component& component = view->ViewedComponent();
    // Compares the exact runtime type, so a derived component doesn't match its base class.
    return typeid(component) == type && view->ViewName() == name;
  });
}

}  // namespace ui
