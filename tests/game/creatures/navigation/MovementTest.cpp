/*
 * Drives a monster's movement directly, through state events and its navigation agent, and
 * measures speed, position, leg animation and turning. The Move event comes before the agent gets
 * its goal, since the creature's state and the agent's path are set separately. Expected values
 * follow from the acceleration and from 60 frames per second.
 */
#include "game/creatures/navigation/Movement.h"

#include "engine/animation/Animator.h"
#include "game/creatures/monsters/RangedMonster.h"
#include "tests/support/CombatFixture.h"

using creatures::Event;

namespace {
struct MovementTest : testing::Test, CombatFixture {};
}  // namespace

// At 5 units/s², it takes 0.8 s and 1.6 units to reach a speed of 4.
TEST_F(MovementTest, MonsterAcceleratesAndStopsImmediately) {
  Monster& monster = Add({-8, 0});
  monster.Owner().LookAt({0, 0, 0});
  monster.Send(Event::Move);
  monster.Movement().AttachedAgent()->MoveTo(hero.Movement().AttachedAgent(), 4);
  Seconds(0.4);
  EXPECT_NEAR(monster.Movement().currentMoveSpeed, 2, 0.01f);
  // Now 1.2 seconds in: 0.8 seconds of acceleration cover 1.6 units, and 0.4 seconds at speed 4
  // cover another 1.6, so x is about -4.8.
  Seconds(0.8);
  EXPECT_NEAR(monster.Position().x, -8 + 1.6f + 1.6f, 0.1f);
  monster.Send(Event::Idle);
  const engine::Vector3 stopPosition = monster.Position();
  Seconds(0.5);
  EXPECT_NEAR(engine::Distance(monster.Position(), stopPosition), 0, 0.1f);
}

TEST_F(MovementTest, WalkAnimationContinuesWhileTurning) {
  Monster& monster = Add({-8, 0});
  auto& legs = monster.Owner().Need<engine::Animator>();
  legs.plan = "creature";
  legs.clips = {"biped"};
  legs.OnEnable();
  monster.Owner().LookAt({0, 0, 0});
  monster.Send(Event::Move);
  monster.Movement().AttachedAgent()->MoveTo(hero.Movement().AttachedAgent(), 4);
  Seconds(0.6);
  // The monster has walked on from -8, so this point lies behind it and forces a half turn.
  monster.Owner().LookAt({-9, 0, 0});
  Frames(2);
  const float before = legs.Progress();
  Frames(2);
  EXPECT_NE(legs.Progress(), before);
}

TEST_F(MovementTest, TurningSpeedFollowsWalkingSpeed) {
  // Measures a single frame's turn from a yaw of 0 and scales it to a second. The goal lies 90
  // degrees to the side, far more than one frame's 6 to 12 degrees, so the turn isn't cut short by
  // reaching it.
  const auto turnPerSecond = [](creatures::BaseMonster& monster, float speed) {
    monster.Send(Event::Move);
    monster.Movement().AttachedAgent()->MoveStraightTo({4, 0}, 4);
    monster.Movement().AttachedAgent()->Update(speed);
    monster.Movement().currentMoveSpeed = speed;
    monster.Owner().SetRotation({});
    monster.Movement().LookWhereItWalks();
    return engine::Yaw(monster.Owner().Forward()) * 60;
  };
  EXPECT_NEAR(turnPerSecond(Add({-4, 0}), 2), 360, 1);
  EXPECT_NEAR(turnPerSecond(Add({-4, 0}), 4), 720, 1);
  // At half speed this is 720 * (0.6 + 0.2) = 576 degrees per second.
  EXPECT_NEAR(turnPerSecond(Add<creatures::RangedMonster>({-4, 0}), 2), 720 * (0.6f + 0.4f / 2), 1)
      << "only 40 % of a ranged monster's turning speed depends on its walking speed";
}
