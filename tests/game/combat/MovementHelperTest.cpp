#include "game/combat/MovementHelper.h"

#include "tests/support/CombatFixture.h"
#include "tests/support/TestRooms.h"

using combat::AttackPart;
using engine::Vector2;
using TargetingTypes = AttackPart::TargetingTypes;

// The hero starts from the middle of the room and leaps 6 units unless the test says otherwise.
struct MovementHelperTest : testing::Test, CombatFixture {
  MovementHelperTest() {
    // GetMovementTarget needs the reach of an attack in progress.
    auto leap = std::make_shared<combat::PlayerSkill>();
    leap->Id = "leap";
    leap->Parts = {{.Duration = 10}};
    hero.Attacker().BasicAttacks = {leap};
    hero.Send(creatures::events::Attack);
    Frames(2);
  }

  void Chase(Monster& monster) {
    constexpr float speed = 1;
    hero.AttachAgent();
    monster.AttachAgent();
    hero.Movement().AttachedAgent()->MoveTo(monster.Movement().AttachedAgent(), speed);
  }
  Vector2 End(TargetingTypes type, float range = 6) {
    constexpr bool isJumping = true;
    return combat::MovementHelper::GetMovementTarget(hero, type, range, isJumping);
  }
};

TEST_F(MovementHelperTest, LeapLandsInFrontOfOrBehindTheEnemy) {
  Chase(Add({4, 0}));
  EXPECT_LT(engine::Distance(End(TargetingTypes::Closest), {3, 0}), 0.01f);
  EXPECT_LT(engine::Distance(End(TargetingTypes::Farthest), {5, 0}), 0.01f);
}

TEST_F(MovementHelperTest, StandingHeroLeapsToTheNearestEnemy) {
  Add({4, 0});
  hero.AttachAgent();
  EXPECT_LT(engine::Distance(End(TargetingTypes::Closest), {3, 0}), 0.01f);
}

TEST_F(MovementHelperTest, LeapToATouchingEnemyStaysInPlace) {
  Chase(Add({0.9f, 0}));
  EXPECT_EQ(End(TargetingTypes::Closest), Vector2());
  EXPECT_GT(engine::Length(End(TargetingTypes::Farthest)), 1.8f);
}

TEST_F(MovementHelperTest, LeapFollowsThePathIfNoEnemyIsInReach) {
  Chase(Add({8, 0}));
  EXPECT_LT(engine::Distance(End(TargetingTypes::Closest, 2), {2, 0}), 0.1f);
}

TEST_F(MovementHelperTest, LeapEndsAtTheEdgeOfTheGround) {
  hero.AttachAgent();
  const Vector2 end = End(TargetingTypes::Self, 30);
  EXPECT_NEAR(std::max(std::abs(end.x), std::abs(end.y)), edge, 0.2f);
}

// A long, narrow room. There is no room for a leap of 6 units on the enemy's side, nor on the opposite one.
TEST_F(MovementHelperTest, DodgeGoesWhereThereIsRoom) {
  const auto file = RoomFromText("corridor", std::vector<std::string>(6, "000000"));
  file->WallColliders = {{{0, 1.5f, 5}, {18, 4, 4}}, {{0, 1.5f, -5}, {18, 4, 4}}};
  hero.Spawn(AddRoom(file));
  Chase(Add({0, 2}));
  const Vector2 end = End(TargetingTypes::Evasion);
  EXPECT_LT(std::abs(end.y), 2.6f);
  EXPECT_GT(std::abs(end.x), 5);
}
