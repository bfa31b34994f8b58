#pragma once
#include <array>

#include "game/creatures/navigation/DynamicAgent.h"

namespace creatures {

class BaseCreature;

// Position and facing of a creature. While it walks, the body follows its agent; otherwise the agent follows the body.
class Movement {
 public:
  explicit Movement(BaseCreature& creature) : creature(creature) {}

  DynamicAgent* AttachedAgent() const { return agent.Get(); }  // null until its first frame in the hero's room
  void SetAgent(DynamicAgent* value) { agent = value; }

  // Walking
  void Begin();
  void Walk();  // call every frame; accelerates, turns and animates
  void End();
  float MaxMoveSpeed() const;
  float CurrentMoveSpeed = 0;

  // Facing
  engine::Vector3 DirectionNormalized() const;  // of its path, in world space
  void Turn();                                  // along its path, or towards its target before it gets going
  void LookAlong(engine::Vector3 direction, float degreesPerSecond);
  void LookAtTarget(float degreesPerSecond);
  bool FreezeRotation = false;  // keeps its facing while walking

  // Movement of the body in this frame; reset after each. `y` is its height above the ground.
  engine::Vector3 DeltaMove;
  bool FreezePosition = false;  // ignores `DeltaMove`
  // Moves the body by a clip's root motion. The clip began at `from`, facing in this direction.
  void ApplyRootMotion(engine::Vector3 travel, engine::Vector3 from, engine::Vector3 direction);

  // Call one of these per frame, after everything that moves the creature
  void PostProcessAstar();   // while walking
  void PostProcessSkills();  // otherwise

  void Reset();

 private:
  float GetFactSpeed();

  BaseCreature& creature;
  engine::Ref<DynamicAgent> agent;
  std::array<float, 5> averageSpeed{};  // speeds of recent steps, which GetFactSpeed averages
  size_t replaceElemIndex = 0;          // of the oldest
};

}  // namespace creatures
