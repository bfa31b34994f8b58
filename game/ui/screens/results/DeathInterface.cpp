/*
 * Picks the line that players read after a death. Opening adds to the count of deaths, and a
 * refresh chooses one term from that count, the gates, the bag and the skills. By default the line
 * is about the scrolls. Once the count is above 1, a hint can replace it.
 */
#include "game/ui/screens/results/DeathInterface.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/config/SkillDefinitions.h"
#include "game/creatures/hero/Player.h"
#include "game/model/items/BetterGear.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Stuff.h"

namespace ui {

void DeathInterface::Describe(engine::Description<DeathInterface>& d) {
  FIELDS(line);
}

void DeathInterface::Open() {
  // Counted before the base class opens, so that a refresh during the opening already includes
  // this death.
  ++deaths;
  ResultWindow::Open();
}

static bool HasBetterGear() {
  const model::BetterGear better(Hero().Inventory, Hero().Equipment);
  return std::ranges::any_of(Hero().Inventory.Gears(), [&better](const auto& gear) { return better.Has(gear.get()); });
}

static bool CanLearnSkill() {
  for (const auto& [id, skill] : Stuff().PlayerAttacks.SkillGroups) {
    if (skill.PlayerClass == Hero().Class && Hero().CanUnlockSkill(id)) return true;
  }
  return false;
}

// Only hint at things that the tutorial has already unlocked.
void DeathInterface::Refresh() {
  const auto& gates = app::App::Service<app::Gates>();
  const bool losesScrolls = app::Session<creatures::Player>().BossPortal().NewRunCostsScrolls();
  const char* term = losesScrolls ? "uilabel_deathview_description" : "uilabel_deathview_nothinglost";
  // Gear goes before skills: if both hints apply, only the one about gear is shown.
  if (deaths > 1 && gates.IsOpen(app::Gate::IsSlotEquipInteractive) && HasBetterGear())
    term = "uilabel_deathview_gear";
  else if (deaths > 1 && gates.IsOpen(app::Gate::IsSkillUpgraded) && CanLearnSkill())
    term = "uilabel_deathview_skill";
  line->SetText(engine::Translate(term));
}

}  // namespace ui
