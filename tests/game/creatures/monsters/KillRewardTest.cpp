#include "game/creatures/monsters/KillReward.h"

#include "tests/support/FightingRoom.h"

TEST(KillReward, TeachesLessBelowTheHerosLevel) {
  const struct {
    float experience, multiplier;
    int above, learnt;
  } cases[] = {{100, 1, 0, 100}, {100, 1, -1, 100}, {100, 1, 1, 80},
               {100, 1, 2, 65},  {100, 1, 20, 5},   {37.9f, 1.5f, 0, 56}};
  for (const auto& [experience, multiplier, above, learnt] : cases)
    EXPECT_EQ(creatures::LearntFrom(experience, multiplier, above), learnt) << above;
}

namespace {
struct KillRewards : testing::Test, FightingRoom {};
}  // namespace

// Else the pack would keep its scroll for as long as somebody who has left it lives elsewhere.
TEST_F(KillRewards, TheLastOfAPackIsKnownThoughOneOfItHasComeAgain) {
  const world::MonsterPlaces places;
  world::MainMonsterSpawnPoint pack(room, places), next(room, places);
  Monster &first = Add({3, 0}), &last = Add({-3, 0}), &reborn = Add({0, 3});
  first.SpawnPoint = last.SpawnPoint = pack;
  reborn.SpawnPoint = next;
  pack.enemies = {first, last, reborn};
  EXPECT_FALSE(creatures::IsLastOfPack(last));
  first.Die();
  EXPECT_TRUE(creatures::IsLastOfPack(last));
}
