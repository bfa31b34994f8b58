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

// A visual effect in the dungeon: sparks from a hit, an arrow in flight, a glow on a creature. Its template may also
// contain lights and floor effects. It returns to its pool by itself: an instant effect after playing once, a
// continuous one after it was stopped and has faded for `lifeTime` seconds.
class ParticlesControl : public assets::PoolableBehaviour {
 public:
  static void Describe(engine::Description<ParticlesControl>& d);
  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  // Follows `newTarget`, unless that is null, just above the ground.
  void Init(engine::Object* newTarget, engine::Vector3 position, engine::Rotation rotation, float scale);
  void CopyColoursFrom(const engine::Object& victim);  // for its chips, if any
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
  float afterhitLifetime = 0;                            // seconds that a projectile's trail remains after the hit
  std::vector<engine::Ref<engine::Object>> hiddenByHit;  // the projectile's body
  bool followTarget = true;
  FollowingMode followingMode = FollowingMode::Position;
  bool onFloor = false;  // stays on the ground, whatever its target does

  engine::Ref<engine::Particles> chips;   // fragments that break off the victim; may be null
  engine::Ref<engine::Particles> splash;  // played where a projectile ends; may be null

  std::vector<engine::Playable*> parts;
  engine::Ref<engine::Object> target;
  bool hasTarget = false;
};

}  // namespace presentation
