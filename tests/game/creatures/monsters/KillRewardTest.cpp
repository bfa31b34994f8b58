/*
 * Checks the experience for a kill against a table of worked cases.
 */
#include "game/creatures/monsters/KillReward.h"

#include <gtest/gtest.h>

TEST(KillRewardTest, EachLevelAboveTheDungeonReducesTheExperience) {
  const struct {
    float experience, multiplier;
    int levelsAbove, gained;
  } cases[] = {{100, 1, 0, 100}, {100, 1, -1, 100}, {100, 1, 1, 80},
               {100, 1, 2, 65},  {100, 1, 20, 5},   {37.9f, 1.5f, 0, 56}};
  // Monsters below the dungeon's level give no bonus, and fractions are dropped: 37.9 * 1.5 =
  // 56.85 gives 56.
  for (const auto& [experience, multiplier, levelsAbove, gained] : cases)
    EXPECT_EQ(creatures::ExperienceForKill(experience, multiplier, levelsAbove), gained) << levelsAbove;
}
