#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace ui {

// Gives a control a name for the game flow, whose current state decides what the control does.
class UIView : public engine::Component {
 public:
  static void Describe(engine::Description<UIView>& d);
  const std::string& ViewName() const { return viewName; }
  void Event();  // call this when the control is pressed

 private:
  std::string viewName;
};

}  // namespace ui
