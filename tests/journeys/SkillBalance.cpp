#include <gtest/gtest.h>

#include "game/app/App.h"
#include "game/config/SkillDefinitions.h"
#include "game/config/Tables.h"
#include "tests/bots/ThinkingBot.h"
#include "tests/bots/TypicalFights.h"

using config::PlayerClass;

namespace {

constexpr PlayerClass heroes[] = {PlayerClass::Dwarf, PlayerClass::Drow};
using Skills = std::vector<std::string>;

// What a hero gains in dungeons, how often a pack takes half of their life in a run, and what beating a boss costs
// them. They get up again after a defeat.
struct Result {
  double experience, frights, lives;
};

Result Play(TypicalFights& typical, const Skills& skills, std::unique_ptr<FightingBot> player) {
  constexpr double minutes = 12;
  constexpr int fightsPerBoss = 4;
  typical.EquipSkills(skills);
  typical.SetPlayer(std::move(player));
  typical.GetUpAgain();
  const DungeonTally dungeons = typical.InDungeons(minutes);
  return {.experience = dungeons.ExperiencePerMinute(),
          .frights = dungeons.PerRun(dungeons.frights),
          .lives = typical.AgainstBosses(fightsPerBoss).CostPerBoss()};
}

}  // namespace

// Some skills help in dungeons, others against bosses. Each must be worth its slot to somebody, but none may be worth
// more than all others. The limit is high because a single skill can kill most of a swarm.
TEST(SkillBalance, EachSkillIsWorthItsSlot) {
  constexpr int level = 32;
  for (const PlayerClass hero : heroes) {
    TypicalFights typical(hero, level);
    const Result without = Play(typical, {}, std::make_unique<ThinkingBot>());
    for (const auto& [id, skill] : app::App::Service<config::Tables>().playerAttacks.skillGroups) {
      if (skill.PlayerClass != hero) continue;
      const Result with = Play(typical, {id}, std::make_unique<ThinkingBot>());
      const double gained = with.experience / without.experience - 1, saved = 1 - with.lives / without.lives;
      EXPECT_GT(gained + saved, 0) << id;
      EXPECT_LE(gained + saved, 1.7) << id;
    }
  }
}

// The same heroes with the same skills: only the moment of the press is different.
TEST(SkillBalance, ThinkingPaysOff) {
  constexpr int level = 24;
  const std::pair<PlayerClass, std::vector<Skills>> builds[] = {
      {PlayerClass::Dwarf,
       {{"dwarf_fire_1", "dwarf_air_1", "dwarf_water_1"},
        {"dwarf_fire_2", "dwarf_air_3", "dwarf_earth_1"},
        {"dwarf_fire_4", "dwarf_air_2", "dwarf_water_2"}}},
      {PlayerClass::Drow,
       {{"drow_fire_1", "drow_air_1", "drow_water_1"},
        {"drow_fire_2", "drow_water_3", "drow_earth_1"},
        {"drow_fire_4", "drow_air_2", "drow_earth_2"}}},
  };
  double gained = 0, saved = 0, count = 0, frights = 0, avoidedFrights = 0;
  for (const auto& [hero, skillSets] : builds) {
    TypicalFights typical(hero, level);
    for (const Skills& skills : skillSets) {
      const Result mashing = Play(typical, skills, std::make_unique<MashingBot>());
      const Result thinking = Play(typical, skills, std::make_unique<ThinkingBot>());
      gained += thinking.experience / mashing.experience - 1;
      saved += 1 - thinking.lives / mashing.lives;
      frights += mashing.frights;
      avoidedFrights += mashing.frights - thinking.frights;
      ++count;
    }
  }
  EXPECT_GE(gained / count, -0.05);  // about the same, because skills that wait for a heavy blow kill nobody
  EXPECT_GE(saved / count, 0.15);
  EXPECT_GE(avoidedFrights / frights, 0.2);
}
