#include "game/ui/screens/results/Advice.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/config/SkillDefinitions.h"
#include "game/model/items/BetterGear.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/screens/results/CausesOfDefeat.h"

namespace ui {

using engine::Translate;

bool HasBetterGear() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Feature::WornGear)) return false;
  const model::BetterGear better(Hero().Inventory, Hero().Equipment);
  return std::ranges::any_of(Hero().Inventory.Gears(), [&better](const auto& gear) { return better.Has(gear.get()); });
}

bool CanLearnSkill() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Feature::Skills)) return false;
  for (const auto& [id, skill] : Tables().PlayerAttacks.SkillGroups) {
    if (skill.PlayerClass == Hero().Class && Hero().CanUnlockSkill(id)) return true;
  }
  return false;
}

bool IsTimeUp() {
  return app::App::Game().Fight.TimeLeft() == 0.0f;
}

namespace {

bool WasTooLate(const std::string& skillID) {
  return app::Session<CausesOfDefeat>().WasTooLate(skillID);
}
bool IsLearned(const std::string& skillID) {
  return Hero().HasSkill(skillID);
}
bool IsEquipped(const std::string& skillID) {
  const auto learned = Hero().FindSkill(skillID);
  return learned && learned->IsEquipped();
}

// A shot at a single enemy hits the nearest one. In the tower, that is rarely the one who strikes the heavy blow.
bool IsWastedInTower(const config::PlayerSkillGroup& skill) {
  return Tables().PlayerAttacks.GetSkillStats(skill, 1).AreaType == config::AreaTypeEnum::Dot;
}

// A skill that helps against heavy blows: the one that the player used too late, otherwise an equipped one, otherwise a
// learned one, otherwise the first that heroes of this level can learn. Skips skills that were still cooling down,
// because the player had answered the previous blow with them. Null if no skill is left.
const config::PlayerSkillGroup* FindProtectiveSkill() {
  const bool isInTower = app::App::Game().Location()->Mode == config::Mode::Tower;
  std::vector<const config::PlayerSkillGroup*> skills;
  for (const auto& [id, skill] : Tables().PlayerAttacks.SkillGroups) {
    const bool isAvailable = skill.PlayerClass == Hero().Class && skill.UnlockLevel <= Hero().Level();
    if (!isAvailable || !Tables().PlayerAttacks.HelpsAgainstHeavyBlows(id)) continue;
    if (app::Session<CausesOfDefeat>().WasSpent(id)) continue;
    if (!isInTower || !IsWastedInTower(skill)) skills.push_back(&skill);
  }
  std::ranges::sort(skills, {}, &config::PlayerSkillGroup::UnlockLevel);
  for (const auto isPreferred : {WasTooLate, IsEquipped, IsLearned}) {
    const auto found = std::ranges::find_if(skills, isPreferred, &config::PlayerSkillGroup::GroupID);
    if (found != skills.end()) return *found;
  }
  return skills.empty() ? nullptr : skills.front();
}

std::string AdviceAgainstHeavyBlows() {
  constexpr float leastLife = 1 / 3.0f;
  const float lifeLost = app::Session<CausesOfDefeat>().WorstBlow();
  const config::PlayerSkillGroup* skill = FindProtectiveSkill();
  if (lifeLost < leastLife || IsTimeUp() || !skill) return "";

  const char* text = "uilabel_defeatview_missingskill";
  if (IsEquipped(skill->GroupID())) text = "uilabel_defeatview_unusedskill";
  if (WasTooLate(skill->GroupID())) text = "uilabel_defeatview_lateskill";
  return Translate(text, std::lround(100 * lifeLost), Translate(skill->LocaleID));
}

// The portal doesn't heal the hero, and players open it as soon as they can, often in the middle of a fight.
std::string AdviceToHealFirst() {
  constexpr float enoughLife = 0.5f;
  const float life = app::Session<CausesOfDefeat>().LifeAtStart();
  return life < enoughLife ? Translate("uilabel_defeatview_wounded", std::lround(100 * life)) : "";
}

}  // namespace

std::string AdviceAfterDefeat(bool canGetUpAgain) {
  const bool hasBetterGear = HasBetterGear();
  if (canGetUpAgain || !hasBetterGear) {
    for (const std::string& advice : {AdviceAgainstHeavyBlows(), AdviceToHealFirst()}) {
      if (!advice.empty()) return advice;
    }
  }
  if (hasBetterGear) return Translate("uilabel_deathview_gear");
  if (CanLearnSkill()) return Translate("uilabel_deathview_skill");
  if (app::Session<CausesOfDefeat>().WasPotionLeft() && !IsTimeUp()) return Translate("uilabel_defeatview_potion");

  // Opponents in the arena get stronger with the hero, so a new level doesn't help there.
  const bool isArena = app::App::Game().Location()->Mode == config::Mode::Arena;
  const bool canLevelUp = Hero().Level() < Tables().Levels.highest;
  return canLevelUp && !isArena ? Translate("uilabel_defeatview_level") : "";
}

}  // namespace ui
