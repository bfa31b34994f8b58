#include "game/ui/screens/results/Advice.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/combat/Attack.h"
#include "game/combat/factories/AttackFactory.h"
#include "game/config/Locations.h"
#include "game/config/SkillDefinitions.h"
#include "game/creatures/hero/HeavyBlows.h"
#include "game/model/items/BetterGear.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/screens/results/CausesOfDefeat.h"

namespace ui {

using engine::Translate;

static bool HasBetterGear() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Feature::WornGear)) return false;
  const model::BetterGear better(Hero().inventory, Hero().equipment);
  return std::ranges::any_of(Hero().inventory.Gears(), [&better](const auto& gear) { return better.Has(gear.get()); });
}

// The ID of the first skill that the hero can learn now; empty if there is none.
static std::string FindNewSkill() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Feature::Skills)) return "";
  for (const auto& [id, skill] : Tables().playerAttacks.skillGroups) {
    if (skill.PlayerClass == Hero().playerClass && Hero().CanUnlockSkill(id)) return id;
  }
  return "";
}

// What makes the hero stronger right away. Only names what the tutorial has unlocked.
static Advice AdviceToUpgrade() {
  if (HasBetterGear()) return {Translate("uilabel_deathview_gear")};
  if (const std::string skill = FindNewSkill(); !skill.empty()) return {Translate("uilabel_deathview_skill"), skill};
  return {};
}

bool IsTimeUp() {
  return app::App::Game().fight.TimeLeft() == 0.0f;
}

namespace {

bool IsEquipped(const std::string& skillID) {
  const auto learned = Hero().FindSkill(skillID);
  return learned && learned->IsEquipped();
}
bool IsLearned(const std::string& skillID) {
  return Hero().HasSkill(skillID);
}
bool CanBeLearned(const std::string&) {
  return true;
}

// What to say about a skill that helps against heavy blows, in the order of preference: one on a button, one that the
// hero already has, any other. The first row that is true for one of the skills decides.
constexpr struct {
  bool (*isTrueFor)(const std::string& skillID);
  const char* text;
} protections[] = {
    {IsEquipped, "uilabel_defeatview_unusedskill"},
    {IsLearned, "uilabel_defeatview_missingskill"},
    {CanBeLearned, "uilabel_defeatview_missingskill"},
};

// The skills against heavy blows that heroes of this level can have, lowest level first. Skips skills that were still
// cooling down, because the player had answered the previous blow with them.
std::vector<const config::PlayerSkillGroup*> ProtectiveSkills() {
  constexpr int level = 1;  // the effects of a skill are the same at all levels, only stronger
  const combat::AttackFactory factory(Tables());
  std::vector<const config::PlayerSkillGroup*> skills;
  for (const auto& [id, skill] : Tables().playerAttacks.skillGroups) {
    const bool isAvailable = skill.PlayerClass == Hero().playerClass && skill.UnlockLevel <= Hero().Level();
    if (!isAvailable || !creatures::HelpsAgainstHeavyBlows(*factory.GetGameSkill(id, level))) continue;
    if (app::Session<CausesOfDefeat>().WasUsedForAnotherBlow(id)) continue;
    skills.push_back(&skill);
  }
  std::ranges::sort(skills, {}, &config::PlayerSkillGroup::UnlockLevel);
  return skills;
}

Advice AdviceAgainstHeavyBlows() {
  constexpr float leastLife = 1 / 3.0f;
  const float lifeLost = app::Session<CausesOfDefeat>().WorstBlow();
  if (lifeLost < leastLife || IsTimeUp()) return {};

  const auto skills = ProtectiveSkills();
  for (const auto& [isTrueFor, text] : protections) {
    const auto found = std::ranges::find_if(skills, isTrueFor, &config::PlayerSkillGroup::GroupID);
    if (found == skills.end()) continue;
    const config::PlayerSkillGroup& skill = **found;
    return {Translate(text, std::lround(100 * lifeLost), Translate(skill.LocaleID)), skill.GroupID()};
  }
  return {};
}

// The portal doesn't heal the hero, and players open it as soon as they can, often in the middle of a fight.
Advice AdviceToHealFirst() {
  constexpr float low = 0.5f;
  const float life = app::Session<CausesOfDefeat>().LifeAtStart();
  if (life >= low) return {};
  return {Translate("uilabel_defeatview_wounded", std::lround(100 * life))};
}

Advice AdviceToDrink() {
  const bool wouldHaveHelped = app::Session<CausesOfDefeat>().WasPotionLeft() && !IsTimeUp();
  return wouldHaveHelped ? Advice{Translate("uilabel_defeatview_potion")} : Advice();
}

}  // namespace

Advice AdviceAfterDeath() {
  for (const Advice& advice : {AdviceAgainstHeavyBlows(), AdviceToDrink()}) {
    if (!advice.text.empty()) return advice;
  }
  return AdviceToUpgrade();
}

Advice AdviceAfterDefeat(bool canGetUpAgain) {
  if (canGetUpAgain || !HasBetterGear()) {
    for (const Advice& advice : {AdviceAgainstHeavyBlows(), AdviceToHealFirst(), AdviceToDrink()}) {
      if (!advice.text.empty()) return advice;
    }
  }
  if (const Advice upgrade = AdviceToUpgrade(); !upgrade.text.empty()) return upgrade;

  // Opponents in the arena get stronger with the hero, so a new level doesn't help there.
  const bool isArena = app::App::Game().Location()->mode == config::Mode::Arena;
  if (!CanLevelUp() || isArena) return {};
  return {Translate("uilabel_defeatview_level")};
}

}  // namespace ui
