/*
 * Compares a hero with the given skills to the same hero without them. Both baselines, boss fights
 * and experience when alone, are measured while no skills are equipped, so they must come before
 * the second EquipSkills. Then the same measurement is made for each of two bots.
 */
#include "tools/runs/Skills.h"

#include <fmt/ranges.h>

#include "tests/bots/ThinkingBot.h"
#include "tests/bots/TypicalFights.h"

namespace runs {

std::string MeasureSkills(const SkillTest& test) {
  const auto hero = test.skills.at(0).starts_with("dwarf") ? config::PlayerClass::Dwarf : config::PlayerClass::Drow;
  TypicalFights typical(hero, test.level);
  typical.GetUpAgain();
  typical.EquipSkills({});
  const FightTally withoutSkills = typical.AgainstBosses(test.fightsPerBoss);

  typical.SetPlayer(nullptr);
  const double alone = typical.InDungeons(test.minutes).ExperiencePerMinute();

  typical.EquipSkills(test.skills);
  const auto measure = [&](std::unique_ptr<FightingBot> player) {
    typical.SetPlayer(std::move(player));
    // Both figures are changes relative to a baseline: 120 xp/min against 100 give +20 %. For
    // bosses, a negative number is the good one: 0.6 lives against 0.8 give -25 %.
    const double gain = typical.InDungeons(test.minutes).ExperiencePerMinute() / alone - 1;
    const FightTally bosses = typical.AgainstBosses(test.fightsPerBoss);
    return fmt::format("{:+4.0f} % experience, {:+4.0f} % life lost to bosses, {:3.0f} % of them beaten", 100 * gain,
                       100 * (bosses.CostPerBoss() / withoutSkills.CostPerBoss() - 1), 100 * bosses.Chance());
  };
  const std::string pressed = measure(std::make_unique<MashingBot>());
  const std::string thought = measure(std::make_unique<ThinkingBot>());
  return fmt::format("{:<13} pressed at once: {}; with thought: {}", fmt::join(test.skills, " "), pressed, thought);
}

}  // namespace runs
