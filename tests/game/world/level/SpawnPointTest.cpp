#include "game/world/level/SpawnPoint.h"

#include "tests/support/FightingRoom.h"

namespace {
struct SpawnPointTest : testing::Test, FightingRoom {};
}  // namespace

TEST_F(SpawnPointTest, WakesItsPackButNobodyWhoHasLeftIt) {
  const world::MonsterPlaces places;
  world::MainMonsterSpawnPoint former(room, places), next(room, places);
  Monster &mate = Add({3, 0}), &reborn = Add({-3, 0});
  mate.SpawnPoint = former;
  reborn.SpawnPoint = next;
  former.enemies = {mate, reborn};

  former.Alarm(hero);
  EXPECT_EQ(mate.CurrentTarget(), &hero);
  EXPECT_EQ(reborn.CurrentTarget(), nullptr);
}
