#pragma once
#include <array>

#include "game/creatures/navigation/DynamicAgent.h"

namespace creatures {

class BaseCreature;

// Where a creature goes and looks. While it walks it stands where its agent is; in all else its agent follows the body.
class Movement {
 public:
  explicit Movement(BaseCreature& creature) : creature(creature) {}

  DynamicAgent* AttachedAgent() const { return agent.Get(); }  // it gets one in its first step in the hero's room
  void SetAgent(DynamicAgent* value) { agent = value; }

  // Walking
  void Begin();
  void Walk();  // gathers speed, turns and moves the legs
  void End();
  float MaxMoveSpeed() const;
  float CurrentMoveSpeed = 0;

  // Facing
  engine::Vector3 DirectionNormalized() const;  // of its way, in the world
  void Turn();                                  // along its way; before it has begun to walk, towards its target
  void LookAlong(engine::Vector3 direction, float degreesPerSecond);
  void LookAtTarget(float degreesPerSecond);
  bool FreezeRotation = false;  // it keeps its facing while it walks

  // Where the body is carried in this frame: along the ground, and how high above it.
  engine::Vector3 DeltaMove;
  bool FreezePosition = false;  // nowhere
  // By the travel of a clip, from a place in a direction of its room.
  void ApplyRootMotion(engine::Vector3 travel, engine::Vector2 from, engine::Vector2 direction);

  // Once a frame, after all that moves it
  void PostProcessAstar();   // walking
  void PostProcessSkills();  // else

  void Reset();

 private:
  float GetFactSpeed();

  BaseCreature& creature;
  engine::Ref<DynamicAgent> agent;
  std::array<float, 5> averageSpeed{};
  size_t replaceElemIndex = 0;
};

}  // namespace creatures
