/*
 * Keeps one child of a row selected. Both ways of selecting go through Mark(), which restyles all
 * tabs. SelectTab() raises the event after that, so listeners can already read the new tab.
 */
#include "game/ui/controls/Tabs.h"

#include "engine/ui/Button.h"
#include "game/ui/controls/Styles.h"

namespace ui {

void Tabs::OnCreate() {
  for (auto& tab : Owner().Children()) {
    Listen(tab->Need<engine::Button>().onPressed, [this, name = tab->Name()] { SelectTab(name); });
  }
  // A tab that was selected before this ran is kept.
  if (!selected) Mark(Owner().Child(0));
}

void Tabs::SelectTab(std::string_view name) {
  SelectTabSilently(name);
  onTabSelected.RaiseSafely();
}

void Tabs::SelectTabSilently(std::string_view name) {
  Mark(Owner().Child(name));
}

void Tabs::Mark(engine::Object& tab) {
  selected = tab;
  for (auto& each : Owner().Children()) ShowChosen(*each, each.get() == &tab, engine::PanelStyle::Recess);
}

}  // namespace ui
