#include "game/combat/MovementHelper.h"

#include "tests/support/FightingRoom.h"

using combat::AttackPart;
using engine::Vector2;
using TargetingTypes = AttackPart::TargetingTypes;

// The hero leaps 6 units, with a monster 4 units away on his right.
struct Leaps : testing::Test, FightingRoom {
  Leaps() {
    auto leap = std::make_shared<combat::PlayerSkill>();
    leap->Id = "leap";
    leap->Parts = {{.Duration = 10}};
    hero.Attacker().AutoAttacks = {leap};
    hero.Send(creatures::events::Attack);
    Frames(2);
  }

  void Chase(Monster& monster) {
    hero.AttachAgent();
    monster.AttachAgent();
    hero.Movement().AttachedAgent()->MoveTo(monster.Movement().AttachedAgent(), 1);
  }
  Vector2 End(TargetingTypes type, float range = 6) {
    return combat::MovementHelper::GetMovementTarget(hero, type, range, true);
  }
};

TEST_F(Leaps, LandBesideOrBehindAnEnemy) {
  Chase(Add({4, 0}));
  EXPECT_LT(engine::Distance(End(TargetingTypes::Closest), {3, 0}), 0.01f);
  EXPECT_LT(engine::Distance(End(TargetingTypes::Farthest), {5, 0}), 0.01f);
}

TEST_F(Leaps, FindTheNearestEnemyAlsoFromAStand) {
  Add({4, 0});
  hero.AttachAgent();
  EXPECT_LT(engine::Distance(End(TargetingTypes::Closest), {3, 0}), 0.01f);
}

TEST_F(Leaps, StayWithAnEnemyWhoIsTouched) {
  Chase(Add({0.9f, 0}));
  EXPECT_EQ(End(TargetingTypes::Closest), Vector2());
  EXPECT_GT(engine::Length(End(TargetingTypes::Farthest)), 1.8f);
}

TEST_F(Leaps, GoTowardsTheWayIfNoEnemyIsInReach) {
  Chase(Add({8, 0}));
  EXPECT_LT(engine::Distance(End(TargetingTypes::Closest, 2), {2, 0}), 0.1f);
}

TEST_F(Leaps, EndWhereTheGroundEnds) {
  hero.AttachAgent();
  const Vector2 end = End(TargetingTypes::Self, 30);
  EXPECT_NEAR(std::max(std::abs(end.x), std::abs(end.y)), 8.6f, 0.2f);
}
