/*
 * Turns the control that a step names into an object on the screen. FindControl looks the name up
 * among the placeholders and runs the matching function, or else takes the name as an object path.
 * Those functions go through SelectTab before they look for anything on a tab. Until the tab is
 * ready the result is null, so the caller has to ask again in a later frame.
 */
#include "game/tutorial/Controls.h"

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
  // Without its screen, a tab counts as not ready, and nothing is selected.
  if (!row) return false;
  auto& tabs = row->Need<ui::Tabs>();
  if (tabs.Selected() == name) return true;
  tabs.SelectTab(name);
  return false;
}

// A skill's card is looked up on the tab of its damage type, so that tab has to be selected first.
engine::Object* FindPurchaseButton(const config::PlayerSkillGroup& skill) {
  if (!SelectTab("SkillsScreen/Content/Main/Tabs", engine::NameOf(skill.DamageType))) return nullptr;
  return engine::FindShown("SkillsScreen/Content/Main/Cards/" + skill.GroupID() + "/Purchase");
}

engine::Object* FindLearnButton() {
  const config::PlayerSkillGroup* skill = ui::Hero().FindUnlockableSkill();
  return skill ? FindPurchaseButton(*skill) : nullptr;
}

engine::Object* FindUpgradeButton() {
  // The first group in the table's order that the hero may upgrade wins, even if another tab is
  // selected now.
  for (const auto& [id, skill] : ui::Tables().playerAttacks.skillGroups)
    if (ui::Hero().IsSkillUpgradeAllowed(id)) return FindPurchaseButton(skill);
  return nullptr;
}

engine::Object* FindLastGear() {
  if (!SelectTab("InventoryScreen/Content/Main/Tabs", "Equipment")) return nullptr;
  return app::Session<ui::GuiManager>().GetWindow<ui::InventoryScreen>().LastCell();
}

engine::Object* FindLegendaryWeapon() {
  if (!SelectTab("CraftScreen/Content/Main/Tabs", "Legendary")) return nullptr;
  return engine::FindShown("CraftScreen/Content/Main/Cards/Weapon");
}

constexpr std::pair<std::string_view, engine::Object* (*)()> placeholders[] = {{learnableSkill, FindLearnButton},
                                                                               {upgradableSkill, FindUpgradeButton},
                                                                               {lastGear, FindLastGear},
                                                                               {legendaryWeapon, FindLegendaryWeapon}};

}  // namespace

engine::Object* FindControl(std::string_view control) {
  const auto placeholder = std::ranges::find(placeholders, control, [](const auto& row) { return row.first; });
  // Only the matching function runs, because a lookup may switch tabs.
  engine::Object* found = placeholder == std::end(placeholders) ? engine::FindShown(control) : placeholder->second();
  engine::ScrollRect* list = found ? found->GetInAncestors<engine::ScrollRect>() : nullptr;
  // A control outside a scroll list stays where it is.
  if (list) list->ScrollIntoView(found->Need<engine::Element>());
  return found;
}

}  // namespace tutorial
