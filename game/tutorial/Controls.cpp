#include "game/tutorial/Controls.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/Interface.h"
#include "engine/ui/ScrollRect.h"
#include "game/app/Session.h"
#include "game/config/SkillDefinitions.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

namespace {

// Returns whether the tab is ready. If it has to be selected first, its contents only appear at the end of the frame.
bool SelectTab(std::string_view tabsPath, std::string_view name) {
  const engine::Object* row = engine::FindShown(tabsPath);
  if (!row) return false;
  auto& tabs = row->Need<ui::Tabs>();
  if (tabs.Selected() == name) return true;
  tabs.SelectTab(name);
  return false;
}

std::string_view ElementOf(const model::Skill& skill) {
  return engine::NameOf(ui::Tables().playerAttacks.GetSkillGroup(skill.id).DamageType);
}

engine::Object* FindUnequippedSkill() {
  const auto& skills = ui::Hero().skills;
  const auto skill = std::ranges::find_if(skills, [](const auto& each) { return !each->IsEquipped(); });
  if (skill == skills.end() || !SelectTab("SkillsScreen/Content/Main/Tabs", ElementOf(**skill))) return nullptr;
  return engine::FindShown("SkillsScreen/Content/Main/Cards/" + (*skill)->id);
}

// If no slot is free, the player replaces the skill in the first one.
engine::Object* FindFreeSlot() {
  const auto& slots = ui::Hero().EquippedSkills();
  const auto free = std::ranges::find_if(slots, [](const auto& slot) { return !slot; });
  const auto index = free == slots.end() ? 0 : free - slots.begin();
  return engine::FindShown(fmt::format("SkillsScreen/Content/Slots/{}", index + 1));
}

engine::Object* FindUpgradableTab() {
  const auto& skills = ui::Hero().skills;
  const auto skill =
      std::ranges::find_if(skills, [](const auto& each) { return ui::Hero().IsSkillUpgradeAllowed(each->id); });
  if (skill == skills.end()) return nullptr;
  return engine::FindShown(fmt::format("SkillsScreen/Content/Main/Tabs/{}", ElementOf(**skill)));
}

engine::Object* FindLastGear() {
  if (!SelectTab("InventoryScreen/Content/Main/Tabs", "Equipment")) return nullptr;
  return app::Session<ui::GuiManager>().GetWindow<ui::InventoryScreen>().LastCell();
}

engine::Object* FindLegendaryWeapon() {
  if (!SelectTab("CraftScreen/Content/Main/Tabs", "Legendary")) return nullptr;
  return engine::FindShown("CraftScreen/Content/Main/Cards/Weapon");
}

constexpr std::pair<std::string_view, engine::Object* (*)()> placeholders[] = {{unequippedSkill, FindUnequippedSkill},
                                                                               {freeSlot, FindFreeSlot},
                                                                               {upgradableTab, FindUpgradableTab},
                                                                               {lastGear, FindLastGear},
                                                                               {legendaryWeapon, FindLegendaryWeapon}};

}  // namespace

engine::Object* FindControl(std::string_view control) {
  const auto placeholder = std::ranges::find(placeholders, control, [](const auto& row) { return row.first; });
  engine::Object* found = placeholder == std::end(placeholders) ? engine::FindShown(control) : placeholder->second();
  engine::ScrollRect* list = found ? found->GetInAncestors<engine::ScrollRect>() : nullptr;
  if (list) list->ScrollIntoView(found->Need<engine::Element>());
  return found;
}

}  // namespace tutorial
