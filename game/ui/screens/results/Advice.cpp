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

bool IsTimeUp() {
  return app::App::Game().fight.TimeLeft() == 0.0f;
}

namespace {

// Where players find a skill. They get the advice that is the easiest to follow, so the first of these comes first.
enum class Availability { OnButton, Learned, New };

Availability AvailabilityOf(const config::PlayerSkillGroup* skill) {
  const auto learned = Hero().FindSkill(skill->GroupID());
  if (!learned) return Availability::New;
  return learned->IsEquipped() ? Availability::OnButton : Availability::Learned;
}

// The skills against heavy blows that heroes of this level can have, lowest level first. If the player has just used
// one of them against another blow, they have done nothing wrong, so it isn't recommended.
std::vector<const config::PlayerSkillGroup*> ProtectiveSkills() {
  constexpr int level = 1;  // the effects of a skill are the same at all levels, only stronger
  const combat::AttackFactory factory(Tables());
  std::vector<const config::PlayerSkillGroup*> skills;
  for (const auto& [id, skill] : Tables().playerAttacks.skillGroups) {
    const bool isAvailable = skill.PlayerClass == Hero().playerClass && skill.UnlockLevel <= Hero().Level();
    if (!isAvailable || !creatures::CanAnswerHeavyBlows(*factory.GetGameSkill(id, level))) continue;
    if (app::Session<CausesOfDefeat>().WasUsedForAnotherBlow(id)) continue;
    skills.push_back(&skill);
  }
  std::ranges::sort(skills, {}, &config::PlayerSkillGroup::UnlockLevel);
  return skills;
}

// Each of the following functions stands for a reason, and returns no text if it doesn't apply.

Advice AdviceAgainstHeavyBlows() {
  if (IsTimeUp()) return {};  // the hero was too slow, but hasn't died
  constexpr float leastLife = 1 / 3.0f;
  const float lifeLost = app::Session<CausesOfDefeat>().WorstBlow();
  if (lifeLost < leastLife) return {};

  const std::vector<const config::PlayerSkillGroup*> skills = ProtectiveSkills();
  if (skills.empty()) return {};
  const config::PlayerSkillGroup* best = *std::ranges::min_element(skills, {}, AvailabilityOf);
  const bool isOnButton = AvailabilityOf(best) == Availability::OnButton;
  const char* text = isOnButton ? "uilabel_defeatview_unusedskill" : "uilabel_defeatview_missingskill";
  return {Translate(text, std::lround(100 * lifeLost), Translate(best->LocaleID)), best->GroupID()};
}

// The portal doesn't heal the hero, and players open it as soon as they can, often in the middle of a fight.
Advice AdviceToHealFirst() {
  constexpr float low = 0.5f;
  const float life = app::Session<CausesOfDefeat>().LifeAtStart();
  if (life >= low) return {};
  return {Translate("uilabel_defeatview_wounded", std::lround(100 * life))};
}

Advice AdviceToDrink() {
  if (IsTimeUp() || !app::Session<CausesOfDefeat>().WasPotionLeft()) return {};
  return {Translate("uilabel_defeatview_potion")};
}

Advice AdviceToWearGear() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Feature::ItemsInBag)) return {};
  const model::BetterGear better(Hero().inventory, Hero().equipment);
  const bool isInBag =
      std::ranges::any_of(Hero().inventory.Gears(), [&better](const auto& gear) { return better.Has(gear.get()); });
  return isInBag ? Advice{Translate("uilabel_deathview_gear")} : Advice();
}

Advice AdviceToLearnSkill() {
  if (!app::App::Service<app::Gates>().IsOpen(app::Feature::Skills)) return {};
  const config::PlayerSkillGroup* skill = Hero().FindUnlockableSkill();
  return skill ? Advice{Translate("uilabel_deathview_skill"), skill->GroupID()} : Advice();
}

// Opponents in the arena get stronger with the hero, so a new level doesn't help there.
Advice AdviceToGainLevel() {
  const bool isArena = app::App::Game().Location()->mode == config::Mode::Arena;
  if (!CanLevelUp() || isArena) return {};
  return {Translate("uilabel_defeatview_level")};
}

Advice FirstOf(std::initializer_list<Advice> all) {
  const auto first = std::ranges::find_if(all, [](const Advice& advice) { return !advice.text.empty(); });
  return first == all.end() ? Advice() : *first;
}

}  // namespace

Advice AdviceAfterDeath() {
  return FirstOf(
      {AdviceAgainstHeavyBlows(), AdviceToHealFirst(), AdviceToDrink(), AdviceToWearGear(), AdviceToLearnSkill()});
}

Advice AdviceAfterDefeat() {
  return FirstOf({AdviceAfterDeath(), AdviceToGainLevel()});
}

}  // namespace ui
