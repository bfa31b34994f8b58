/*
 * Lets packs of melee monsters walk at the hero from one side and watches how they spread out. One
 * test looks at the final directions around the hero, the other at how steadily the monsters turn
 * on the way. Both start from monsters in a line, which would queue up behind each other if they
 * all took the shortest way.
 */
#include "game/creatures/monsters/Encirclement.h"

#include "game/foundation/geometry/Ground.h"
#include "tests/support/CombatFixture.h"

namespace {

struct EncirclementTest : testing::Test, CombatFixture {
  creatures::BaseMonster& Send(engine::Vector2 from) {
    auto& monster = Add<creatures::BaseMonster>(from);
    auto blow = std::make_shared<combat::BasicAttack>();
    blow->parts = {{.duration = 0.4f}, {.payloads = {{.area = std::make_shared<combat::CircularArea>(2.0f)}}}};
    monster.Attacker().basicAttacks = {blow};
    // Makes the monster start its approach at once, however far away it was placed.
    monster.NoticeHero();
    return monster;
  }
};

}  // namespace

TEST_F(EncirclementTest, MonstersArrivingInALineSurroundTheHero) {
  std::vector<creatures::BaseMonster*> pack;
  for (float distance : {4.0f, 5.2f, 6.4f, 7.6f}) pack.push_back(&Send({distance, 0}));
  Seconds(6);
  std::vector<float> directions;
  for (creatures::BaseMonster* monster : pack) {
    EXPECT_TRUE(monster->IsAttacking());
    directions.push_back(foundation::DirToAngle(monster->LocalPosition() - hero.LocalPosition()));
  }
  std::ranges::sort(directions);
  for (size_t i = 1; i < directions.size(); ++i) EXPECT_GT(directions[i] - directions[i - 1], 40);
  // Checks the gap that the loop can't see, between the last direction and the first. With a span
  // below 320, more than 360 - 320 = 40 degrees remain there too.
  EXPECT_LT(directions.back() - directions.front(), 320);
}

TEST_F(EncirclementTest, MonstersDontTurnBackAndForthInANarrowRoom) {
  engine::NavGround ground;
  const engine::Vector3 a{-9, 0, -2.5f}, b{-9, 0, 2.5f}, c{9, 0, 2.5f}, d{9, 0, -2.5f};
  ground.triangles = {a, b, c, a, c, d};
  nav.SetMesh(std::make_shared<engine::NavMesh>(engine::BakeNavMesh(ground, 0.4f)));
  std::vector<std::pair<creatures::BaseMonster*, float>> pack;  // with their last turn
  for (float distance : {3.0f, 4.2f, 5.4f, 6.6f, 7.8f}) pack.push_back({&Send({distance, 0}), 0});
  int reversals = 0;
  for (int frame = 0; frame < 360; ++frame) {
    std::vector<float> facing;
    // Facings are taken before the frame runs, so that the turn below covers exactly one frame.
    for (auto& [monster, turn] : pack) facing.push_back(engine::Yaw(monster->Owner().Forward()));
    Frames();
    for (size_t i = 0; i < pack.size(); ++i) {
      // Brings the difference into -180 to 180: going from 179 to -179 is a turn of 2 degrees, not
      // -358.
      const float turn = std::remainder(engine::Yaw(pack[i].first->Owner().Forward()) - facing[i], 360.0f);
      // Turns of 2 and -1 degrees give -2 and count, while a jitter of 0.5 and -0.5 gives -0.25
      // and doesn't.
      if (turn * pack[i].second < -1) ++reversals;  // clearly in opposite directions
      pack[i].second = turn;
    }
  }
  EXPECT_LT(reversals, 50);  // usually 14; 284 if monsters choose their way around the hero again in every frame
}
