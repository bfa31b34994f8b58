#pragma once
#include "engine/core/Enumeration.h"
#include "engine/scene/Object.h"

namespace ui {

// A row of tabs, one of which is selected, initially the first. The name of a tab's object says what the tab stands
// for.
class Tabs : public engine::Component {
 public:
  void OnCreate() override;

  const std::string& Selected() const { return selected->Name(); }
  template <class E>
  E SelectedAs() const {
    return engine::Parse<E>(Selected());
  }
  void SelectTab(std::string_view name);
  void SelectTabSilently(std::string_view name);  // without raising `onTabSelected`
  engine::Event<> onTabSelected;                  // also if the tab was selected already

 private:
  void Mark(engine::Object& tab);
  engine::Ref<engine::Object> selected;
};

}  // namespace ui
