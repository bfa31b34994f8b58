/*
 * Checks how the monsters of a tower floor are spread over its groups.
 */
#include "game/config/Locations.h"

#include <gtest/gtest.h>

TEST(LocationsTest, TowerMonstersAreDealtOutToGroups) {
  using enum config::MonsterType;
  config::TowerLocation floor;
  floor.monsterAmounts = {{Melee, 3}, {Range, 2}, {Zerg, 1}};
  constexpr int groups = 3;  // of two monsters each
  // Each type continues at the group where the previous one stopped: Melee goes to groups 0, 1 and
  // 2, Range to 0 and 1, Zerg to 2.
  EXPECT_EQ(floor.MonstersInGroups(groups), (std::vector{Melee, Range, Melee, Range, Melee, Zerg}));
}
