#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace ui {

// Gives a control a name under which the game flow knows it: what the control does, the current state decides.
class UIView : public engine::Component {
 public:
  static void Describe(engine::Description<UIView>& d);
  void OnCreate() override;
  void OnDestroy() override;

  // The argument of the last event, else the name set in content, else the name of the object.
  const std::string& ViewName() const;
  void SetViewName(std::string value) { viewName = std::move(value); }
  engine::Component& ViewedComponent() const { return *component; }

  void Event() { Event(""); }
  void Event(const std::string& view);

 private:
  std::string viewName;
  std::string viewNameArgument;
  engine::Ref<engine::Component> component;  // the control that it stands for
};

}  // namespace ui
