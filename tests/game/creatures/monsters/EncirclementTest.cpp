#include "game/creatures/monsters/Encirclement.h"

#include "game/foundation/geometry/Ground.h"
#include "tests/support/CombatFixture.h"

namespace {

struct EncirclementTest : testing::Test, CombatFixture {
  creatures::BaseMonster& Send(engine::Vector2 from) {
    auto& monster = Add<creatures::BaseMonster>(from);
    auto blow = std::make_shared<combat::PlayerAttack>();
    blow->Parts = {{.Duration = 0.4f}, {.Payloads = {{.Area = std::make_shared<combat::CircularArea>(2.0f)}}}};
    monster.Attacker().AutoAttacks = {blow};
    monster.Alarm(hero);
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
  EXPECT_LT(directions.back() - directions.front(), 320);
}
