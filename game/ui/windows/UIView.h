#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace ui {

// Gives a control a name under which the game flow knows it: what the control does, the current state decides.
class UIView : public engine::Component {
 public:
  static void Describe(engine::Description<UIView>& d);
  const std::string& ViewName() const { return viewName; }
  void Event();  // the control was pressed

 private:
  std::string viewName;
};

}  // namespace ui
