/*
 * Checks two calculations about a killed monster with tables of cases: how much experience it
 * gives, and what else follows from its death. Both functions depend only on their arguments, so
 * no world or hero is created here.
 */
#include "game/run/KillReward.h"

#include <gtest/gtest.h>

#include "game/app/Gates.h"
#include "game/config/Locations.h"

using app::Feature;
using app::LessonRule;

// Each level removes a fifth of the remaining experience, but at least 5 % is left. Reduced experience is rounded up,
// full experience is rounded down.
TEST(KillRewardTest, HeroesAboveTheLevelOfTheDungeonGetLessExperience) {
  // Three levels above, 100 * 0.8^3 = 51.2 is rounded up to 52. At 20 levels only about 1 % would
  // remain, so the minimum of 5 % applies. Without a reduction, 37.9 * 1.5 = 56.85 is rounded down
  // to 56. A hero below the level of the dungeon gets no bonus.
  const struct {
    float experience, multiplier;
    int levelsAbove, gained;
  } cases[] = {{100, 1, 0, 100}, {100, 1, -1, 100}, {100, 1, 1, 80},
               {100, 1, 3, 52},  {100, 1, 20, 5},   {37.9f, 1.5f, 0, 56}};
  for (const auto& [experience, multiplier, levelsAbove, gained] : cases)
    EXPECT_EQ(run::ExperienceForKill(experience, multiplier, levelsAbove), gained) << levelsAbove;
}

TEST(KillRewardTest, RewardDependsOnTheMonsterTheLocationAndTheTutorial) {
  config::Location dungeon, maze, tower;
  // Maze and tower differ only in mustKillAll. With it, an ordinary monster is part of the victory
  // too, and the last one in the room ends the fight without being a boss.
  maze.rewardsAfterFight = tower.rewardsAfterFight = tower.mustKillAll = true;
  app::Gates usual, newPlayer, tutorialBoss;
  newPlayer.Set(Feature::LootOfMonsters, false);
  // Loot is switched off here as well, but the special first boss drops it nevertheless.
  tutorialBoss.Set(Feature::LootOfMonsters, false);
  tutorialBoss.Set(LessonRule::FirstBossIsSpecial, true);
  const run::Kill boss{.isBoss = true}, last{.isLastOfPack = true, .isLastInRoom = true, .needsScrolls = true};
  const struct {
    const char* why;
    run::Kill kill;
    const config::Location& location;
    const app::Gates& gates;
    run::KillReward reward;
  } cases[] = {
      {"a monster", {.needsScrolls = true}, dungeon, usual, {.hasLoot = true}},
      {"the last one of its pack", last, dungeon, usual, {.hasLoot = true, .hasScroll = true}},
      {"the hero has all scrolls", {.isLastOfPack = true}, dungeon, usual, {.hasLoot = true}},
      {"new players find no loot", last, dungeon, newPlayer, {}},
      {"a boss", boss, dungeon, usual, {.isPartOfVictory = true, .hasLoot = true, .endsFight = true}},
      {"the maze pays later", boss, maze, usual, {.isPartOfVictory = true, .endsFight = true}},
      {"the first boss of a new player",
       boss,
       dungeon,
       tutorialBoss,
       {.isForTutorialBoss = true, .isPartOfVictory = true, .hasLoot = true, .endsFight = true}},
      {"a monster in the tower", {}, tower, usual, {.isPartOfVictory = true}},
      {"the last one there", {.isLastInRoom = true}, tower, usual, {.isPartOfVictory = true, .endsFight = true}},
  };
  for (const auto& [why, kill, location, gates, reward] : cases)
    EXPECT_EQ(run::DecideReward(kill, location, gates), reward) << why;
}
