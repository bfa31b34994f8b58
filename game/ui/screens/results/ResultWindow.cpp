#include "game/ui/screens/results/ResultWindow.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/Locations.h"
#include "game/config/SkillDefinitions.h"
#include "game/model/items/BetterGear.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

void ResultWindow::Leave() {
  Gui().ShowExitScreen();
}

std::string ResultWindow::FormatText(const char* term) {
  const config::DungeonLocation& location = *app::App::Game().Location();
  return Translate(term, location.EnemyName(), Translate(location.LocaleID));
}

bool ResultWindow::HasBetterGear() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Gate::IsSlotEquipInteractive)) return false;
  const model::BetterGear better(Hero().Inventory, Hero().Equipment);
  return std::ranges::any_of(Hero().Inventory.Gears(), [&better](const auto& gear) { return better.Has(gear.get()); });
}

bool ResultWindow::CanLearnSkill() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Gate::IsSkillUpgraded)) return false;
  for (const auto& [id, skill] : Stuff().PlayerAttacks.SkillGroups) {
    if (skill.PlayerClass == Hero().Class && Hero().CanUnlockSkill(id)) return true;
  }
  return false;
}

}  // namespace ui
