#pragma once
#include "engine/core/Enumeration.h"
#include "engine/scene/Object.h"

namespace ui {

// A row of tabs, one of which is chosen: the first, until the player presses another. What a tab stands for, the name
// of its object says.
class TabsHolder : public engine::Component {
 public:
  void OnCreate() override;

  const std::string& Selected() const { return selected->Name(); }
  template <class E>
  E SelectedAs() const {
    return engine::Parse<E>(Selected());
  }
  void SelectTab(std::string_view name);
  void LightTab(std::string_view name);  // the same, and tells nobody
  void Call(bool isCalling);             // to choose another: they blink
  engine::Event<> OnTabSelected;         // also when it was chosen before

 private:
  void Mark(engine::Object& tab);
  engine::Ref<engine::Object> selected;
};

}  // namespace ui
