#pragma once
#include <vector>

#include "engine/core/Rotation.h"
#include "engine/scene/Routine.h"
#include "game/assets/PoolableBehaviour.h"

namespace engine {
class Particles;
struct Playable;
}  // namespace engine

namespace presentation {

enum class FollowingMode { Position, PositionAndRotation };

// An effect of a run: sparks of a hit, the body of an arrow, a glow on a creature. It shows whatever its template
// holds, lamps and marks too, and goes back to its pool by itself. An instant one plays once; a continuous one plays
// until it is stopped, and then fades for its life time.
class ParticlesControl : public assets::PoolableBehaviour {
 public:
  static void Describe(engine::Description<ParticlesControl>& d);
  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  // With a target it follows that, just above the ground.
  void Init(engine::Object* newTarget, engine::Vector3 position, engine::Rotation rotation, float scale);
  void TakeColoursOf(const engine::Object& victim);  // for its chips, if it has any
  void Play();
  void Stop();
  void StopImmediate();

  bool IsInstant() const { return isInstant; }
  bool IsProjectile() const { return isProjectile; }
  bool FollowTarget() const { return followTarget; }

 private:
  void FollowItsTarget();
  void StopAfterTime(float seconds);
  engine::Routine Stopping(float seconds);
  void ShowBody(bool value);

  float lifeTime = 2;
  bool isInstant = true;
  bool isProjectile = false;
  float afterhitLifetime = 0;                            // how long the trail of a projectile stays after the hit
  std::vector<engine::Ref<engine::Object>> hiddenByHit;  // its body
  bool followTarget = true;
  FollowingMode followingMode = FollowingMode::Position;
  bool onFloor = false;  // stays on the ground, whoever moves it

  engine::Ref<engine::Particles> chips;   // what breaks off whoever is hit; may be none
  engine::Ref<engine::Particles> splash;  // where a projectile ends; may be none

  std::vector<engine::Playable*> parts;
  engine::Ref<engine::Object> target;
  bool hasTarget = false;
};

}  // namespace presentation
