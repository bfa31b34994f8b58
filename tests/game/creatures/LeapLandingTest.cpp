/*
 * Checks where leaps of the hero and of monsters end, without moving anybody. WalkTo sends the
 * hero's agent towards a monster, then End asks ChooseLanding for the point. Most expected points
 * lie 1 unit from the other creature, unless the range, the edge of the ground or a wall decides.
 */
#include "game/creatures/LeapLanding.h"

#include "tests/support/CombatFixture.h"
#include "tests/support/TestRooms.h"

using creatures::BaseCreature;
using engine::Vector2;
using TargetingTypes = combat::AttackPart::TargetingTypes;

// The hero starts from the middle of the room. All leaps have a range of 6 units unless the test says otherwise.
struct LeapLandingTest : testing::Test, CombatFixture {
  // WalkTo and End dereference the agent, so the hero needs one before either is called. Monsters
  // get theirs in WalkTo.
  LeapLandingTest() { hero.AttachAgent(); }

  void WalkTo(Monster& monster) {
    constexpr float speed = 1;
    monster.AttachAgent();
    hero.Movement().AttachedAgent()->MoveTo(monster.Movement().AttachedAgent(), speed);
  }
  static Vector2 End(BaseCreature& creature, float range = 6, TargetingTypes type = TargetingTypes::Farthest) {
    return creatures::ChooseLanding({.creature = creature,
                                     .agent = *creature.Movement().AttachedAgent(),
                                     .range = range,
                                     .crossesLowObstacles = true,
                                     .targetingType = type,
                                     .random = creature.Random()});
  }
};

TEST_F(LeapLandingTest, HeroLandsBehindTheEnemyAndMonstersInFrontOfTheHero) {
  Monster& monster = Add({4, 0});
  WalkTo(monster);
  // The enemy is at 4, so the hero lands at 4 + 1 = 5. The monster leaps the other way and stops
  // at 1, before it reaches the hero.
  EXPECT_LT(engine::Distance(End(hero), {5, 0}), 0.01f);
  EXPECT_LT(engine::Distance(End(monster), {1, 0}), 0.01f);
}

TEST_F(LeapLandingTest, TargetingTypeDecidesWhereTheHeroLands) {
  constexpr float range = 6;
  WalkTo(Add({4, 0}));
  EXPECT_LT(engine::Distance(End(hero, range, TargetingTypes::Closest), {3, 0}), 0.01f);
  // An evasive leap ignores the enemy's position and uses the whole range.
  EXPECT_LT(engine::Distance(End(hero, range, TargetingTypes::Evasion), {6, 0}), 0.01f);
  const Vector2 random = End(hero, range, TargetingTypes::Random);
  // Either side of the enemy will do: x is 3 or 5.
  EXPECT_NEAR(std::abs(random.x - 4), 1, 0.01f);
}

TEST_F(LeapLandingTest, MonsterThatTouchesTheHeroStaysInPlace) {
  Monster& monster = Add({0.9f, 0});
  WalkTo(monster);
  // The hero still leaps over the monster, to about 0.9 + 1 = 1.9.
  EXPECT_GT(engine::Length(End(hero)), 1.8f);
  EXPECT_EQ(End(monster), monster.LocalPosition());
}

TEST_F(LeapLandingTest, LeapFollowsThePathIfNoEnemyIsInReach) {
  WalkTo(Add({8, 0}));
  // Even the near side of the enemy, at 7, is too far for a leap of 2, so the hero gets 2 units
  // along the path.
  EXPECT_LT(engine::Distance(End(hero, 2), {2, 0}), 0.1f);
}

TEST_F(LeapLandingTest, LeapEndsAtTheEdgeOfTheGround) {
  const Vector2 end = End(hero, 30);
  // Only the larger coordinate is compared, because it doesn't matter which side of the room the
  // hero reaches.
  EXPECT_NEAR(std::max(std::abs(end.x), std::abs(end.y)), edge, 0.2f);
}

// The far side of the enemy is inside the wall.
TEST_F(LeapLandingTest, NobodyLandsInAWall) {
  const auto file = RoomFromText("hall", std::vector<std::string>(6, "000000"));
  file->WallColliders = {{{5.5f, 1.5f, 0}, {2, 4, 18}}};
  world::Room& hall = AddRoom(file);
  Monster& monster = Add({4, 0});
  // Add has put the monster into the fixture's room, so it must be moved to the hall and entered
  // in the hall's list by hand.
  monster.SetCurrentRoom(&hall);
  creatures::MonstersIn(hall).ordinaryMonsters.push_back(monster);
  hero.SetCurrentRoom(&hall);
  WalkTo(monster);
  // The point behind the enemy would be (5, 0), which the wall covers, so the near side is left.
  EXPECT_LT(engine::Distance(End(hero), {3, 0}), 0.01f);
}
