#include "game/world/level/SpawnPoint.h"

#include "game/creatures/monsters/KillReward.h"
#include "tests/support/CombatFixture.h"

namespace {
struct SpawnPointTest : testing::Test, CombatFixture {};
}  // namespace

// Otherwise a reused monster would be alerted together with its old pack, and would keep the last monster of that pack
// from dropping a scroll.
TEST_F(SpawnPointTest, ReusedMonstersLeaveTheirOldPack) {
  const world::MonsterSpawn spawn;
  world::MainMonsterSpawnPoint pack(room, spawn);
  Monster &first = Add({3, 0}), &last = Add({-3, 0}), &reborn = Add({0, 3});
  for (Monster* monster : {&first, &last, &reborn}) {
    monster->SpawnPoint = pack;
    pack.enemies.push_back(monster);
  }
  reborn.OnGetFromPool();

  pack.AlarmPack();
  EXPECT_EQ(last.CurrentTarget(), &hero);
  EXPECT_EQ(reborn.CurrentTarget(), nullptr);
  EXPECT_FALSE(creatures::IsLastOfPack(last));
  first.Die();
  EXPECT_TRUE(creatures::IsLastOfPack(last));
}
