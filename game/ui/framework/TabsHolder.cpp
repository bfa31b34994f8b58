/*
 * Treats each child object as a tab, named by its object name, and keeps exactly one marked.
 * Clicks go through SelectTab, which also tells the listeners; LightTab only changes the look.
 */
#include "game/ui/framework/TabsHolder.h"

#include <fmt/format.h>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace ui {

void TabsHolder::OnCreate() {
  for (auto& tab : Owner().Children()) {
    Listen(tab->Need<engine::Button>().OnClick, [this, name = tab->Name()] { SelectTab(name); });
  }
  // A tab that was lit before creation stays. Otherwise the first child is marked without an
  // event, so there must be at least one.
  if (!selected) Mark(Owner().Child(0));
}

void TabsHolder::SelectTab(std::string_view name) {
  LightTab(name);
  OnTabSelected.RaiseEach();
}

void TabsHolder::LightTab(std::string_view name) {
  engine::Object* tab = Owner().Find(name);
  // An unknown name throws before anything changes, so the old selection stays.
  if (!tab) throw std::runtime_error(fmt::format("{}: there is no tab \"{}\"", Owner().Path(), name));
  Mark(*tab);
}

void TabsHolder::Mark(engine::Object& tab) {
  static const engine::Colour bright = engine::Colour::FromHex("#F4E9D2"), quiet = engine::Colour::FromHex("#9AA6C2");
  selected = tab;
  for (auto& each : Owner().Children()) {
    const bool isChosen = each.get() == &tab;
    each->Need<engine::Panel>().SetStyle(isChosen ? engine::PanelStyle::Chosen : engine::PanelStyle::Recess);
    each->GetBelow<engine::Label>()->SetTint(isChosen ? bright : quiet);
  }
}

}  // namespace ui
