#pragma once
#include <array>

#include "game/creatures/navigation/DynamicAgent.h"

namespace creatures {

class BaseCreature;

// Moves and turns the body of a creature.
//
// Each creature has an agent on the navmesh, which finds the way. In every frame, one of the two leads the other:
// - While the creature walks, the agent takes a step, and the body follows it.
// - At all other times, the body moves by `DeltaMove`, and the agent follows it. This is for attacks, pushes and jumps.
class Movement {
 public:
  explicit Movement(BaseCreature& creature) : creature(creature) {}

  DynamicAgent* AttachedAgent() const { return agent.Get(); }  // null until its first frame in the hero's room
  void SetAgent(DynamicAgent* value) { agent = value; }

  // Walking
  void Begin();
  void Walk();  // call every frame; accelerates, turns and animates the creature
  void End();
  float MaxMoveSpeed() const;
  float CurrentMoveSpeed = 0;  // grows from 0 to `MaxMoveSpeed`

  // Facing
  engine::Vector3 DirectionNormalized() const;  // where its agent is heading, in world space
  void Turn();                                  // for a walking creature
  void LookAlong(engine::Vector3 direction, float degreesPerSecond);
  void LookAtTarget(float degreesPerSecond);
  bool FreezeRotation = false;  // keeps its facing while it walks

  // What moves a body that doesn't walk. Both are for a single frame: BaseCreature clears them afterwards.
  engine::Vector3 DeltaMove;    // horizontal step, in world space
  float HeightAboveFloor = 0;   // during a leap
  bool FreezePosition = false;  // ignores both

  // One of these moves the body in each frame, after everything else has happened in it
  void FollowAgent();     // if the creature walks
  void ApplyDeltaMove();  // if it doesn't

  void Reset();

 private:
  // The average of the last numbers that were added.
  class RollingAverage {
   public:
    void Add(float value);
    float Value() const;  // 0 if there are none yet

   private:
    std::array<float, 5> values{};
    size_t added = 0;
  };

  float VisibleSpeed();

  BaseCreature& creature;
  engine::Ref<DynamicAgent> agent;
  RollingAverage averageSpeed;
};

}  // namespace creatures
