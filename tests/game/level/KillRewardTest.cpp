#include "game/level/KillReward.h"

#include <gtest/gtest.h>

// Each level removes a fifth of the remaining experience, but at least 5 % is left. Reduced experience is rounded up,
// full experience is rounded down.
TEST(KillRewardTest, HeroesAboveTheLevelOfTheDungeonGetLessExperience) {
  const struct {
    float experience, multiplier;
    int levelsAbove, gained;
  } cases[] = {{100, 1, 0, 100}, {100, 1, -1, 100}, {100, 1, 1, 80},
               {100, 1, 3, 52},  {100, 1, 20, 5},   {37.9f, 1.5f, 0, 56}};
  for (const auto& [experience, multiplier, levelsAbove, gained] : cases)
    EXPECT_EQ(level::ExperienceForKill(experience, multiplier, levelsAbove), gained) << levelsAbove;
}
