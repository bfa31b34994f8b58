#include "game/tutorial/Controls.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/Interface.h"
#include "engine/ui/ScrollRect.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/ui/controls/TabsHolder.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/things/Hero.h"
#include "game/ui/things/Stuff.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

namespace {

// Selects the tab if necessary, but then returns false: its contents only appear at the end of the frame.
bool IsChosen(std::string_view rowOfTabs, std::string_view name) {
  const engine::Object* row = engine::FindShown(rowOfTabs);
  if (!row) return false;
  auto& tabs = row->Need<ui::TabsHolder>();
  if (tabs.Selected() == name) return true;
  tabs.SelectTab(name);
  return false;
}

std::string_view ElementOf(const model::Skill& skill) {
  return engine::NameOf(ui::Stuff().PlayerAttacks.GetSkillGroup(skill.Id).DamageType);
}

engine::Object* FindLearntSkill() {
  const auto& skills = ui::Hero().Skills;
  const auto skill = std::ranges::find_if(skills, [](const auto& one) { return !one->IsEquipped(); });
  if (skill == skills.end() || !IsChosen("SkillsInterface/Content/Main/Tabs", ElementOf(**skill))) return nullptr;
  return engine::FindShown("SkillsInterface/Content/Main/Cards/" + (*skill)->Id);
}

engine::Object* FindFreeSlot() {
  const auto& slots = ui::Hero().EquipSkills;
  const auto free = std::ranges::find_if(slots, [](const auto& slot) { return !slot.Value(); });
  const auto place = free == slots.end() ? 0 : free - slots.begin();
  return engine::FindShown(fmt::format("SkillsInterface/Content/Slots/{}", place + 1));
}

engine::Object* FindImprovableTab() {
  const auto& skills = ui::Hero().Skills;
  const auto skill =
      std::ranges::find_if(skills, [](const auto& one) { return ui::Hero().IsSkillUpgradeAllowed(one->Id); });
  if (skill == skills.end()) return nullptr;
  return engine::FindShown(fmt::format("SkillsInterface/Content/Main/Tabs/{}", ElementOf(**skill)));
}

engine::Object* FindLeastGear() {
  if (!IsChosen("InventoryInterface/Content/Main/Tabs", "Equipment")) return nullptr;
  return app::App::Game().Gui()->Screen<ui::InventoryInterface>().LastCell();
}

engine::Object* FindLegendaryWeapon() {
  if (!IsChosen("CraftView/Content/Main/Tabs", "Legendary")) return nullptr;
  return engine::FindShown("CraftView/Content/Main/Cards/Weapon");
}

constexpr std::pair<std::string_view, engine::Object* (*)()> special[] = {{learntSkill, FindLearntSkill},
                                                                          {freeSlot, FindFreeSlot},
                                                                          {improvableTab, FindImprovableTab},
                                                                          {leastGear, FindLeastGear},
                                                                          {legendaryWeapon, FindLegendaryWeapon}};

}  // namespace

engine::Object* FindControl(std::string_view control) {
  const auto known = std::ranges::find(special, control, [](const auto& row) { return row.first; });
  engine::Object* found = known == std::end(special) ? engine::FindShown(control) : known->second();
  engine::ScrollRect* list = found ? found->GetAbove<engine::ScrollRect>() : nullptr;
  if (list) list->BringIntoSight(found->Need<engine::Element>());
  return found;
}

}  // namespace tutorial
