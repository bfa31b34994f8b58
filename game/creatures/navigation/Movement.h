#pragma once
#include <deque>

#include "game/creatures/navigation/DynamicAgent.h"

namespace creatures {

class BaseCreature;

// Moves and turns the body of a creature.
//
// Each creature has an agent on the navmesh, which finds the way. At the end of every frame, one of two functions
// brings the body and the agent together:
// - `FollowAgent`, while the creature walks: the agent takes a step, and the body follows it.
// - `ApplyDeltaMove`, at all other times: the body moves by `deltaMove`, and the agent follows it. Attacks, pushes and
//   hops set `deltaMove`.
class Movement {
 public:
  explicit Movement(BaseCreature& creature) : creature(creature) {}

  DynamicAgent* AttachedAgent() const { return agent.Get(); }  // null until its first frame in the hero's room
  void SetAgent(DynamicAgent* value) { agent = value; }

  // Walking. In every frame, `Walk` accelerates, turns and animates the creature. Then `FollowAgent` takes the step.
  void Begin();
  void Walk();
  void FollowAgent();
  void End();
  float MaxMoveSpeed() const;
  float currentMoveSpeed = 0;  // grows from 0 to `MaxMoveSpeed`
  float acceleration = 5;

  // Being moved. `deltaMove` and `heightAboveFloor` are for a single frame. After that, BaseCreature sets them to 0.
  engine::Vector3 deltaMove;   // horizontal, in world space
  float heightAboveFloor = 0;  // during a leap or hop
  void ApplyDeltaMove();
  bool freezePosition = false;  // `ApplyDeltaMove` does nothing; see `BaseMonster::StayForAMoment`

  // Facing
  void LookAlong(engine::Vector3 direction, float degreesPerSecond);
  void LookAtTarget(float degreesPerSecond);
  void LookWhereItWalks();      // called by `Walk`
  double keepsFacingUntil = 0;  // until then, it doesn't turn while it walks

  void Reset();  // stands still in this frame: no speed, `deltaMove` or `heightAboveFloor`

 private:
  engine::Vector3 WalkingDirection() const;  // of the agent, in world space
  float LegSpeed();

  BaseCreature& creature;
  engine::Ref<DynamicAgent> agent;
  std::deque<float> lastSpeeds;  // of the last forward steps, including those of earlier walks
};

}  // namespace creatures
