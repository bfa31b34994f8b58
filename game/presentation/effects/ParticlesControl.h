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

// A visual effect in the dungeon, such as sparks from a hit, a glow on a creature or an arrow in flight. Its template
// may also contain lights and floor effects.
//
// Take an effect from its pool, call Init to place it, then Play. How it ends depends on its kind:
// - An instant effect ends by itself, `lifeTime` seconds after it began.
// - A continuous effect plays until you call Stop. Then it fades for `lifeTime` seconds.
// - A projectile flies until you call Stop, when it hits. Its body vanishes, and its trail fades for `afterhitLifetime`
//   seconds.
// After that, the effect returns to its pool.
class ParticlesControl : public assets::PoolableBehaviour {
 public:
  static void Describe(engine::Description<ParticlesControl>& d);
  void OnCreate() override;
  void OnUpdate() override;

  // Places the effect, just above the ground. It either stays there, or follows an object and is scaled like it.
  // Whether an effect should follow something is up to its template: ask FollowTarget.
  void Init(engine::Vector3 position, engine::Rotation rotation);
  void Init(engine::Object& followed, engine::Rotation rotation, float scale = 1);
  void CopyColoursFrom(const engine::Object& victim);  // for its chips, if any

  void Play();
  void Stop();
  void StopImmediate();  // without fading

  bool IsInstant() const { return isInstant; }
  bool IsProjectile() const { return isProjectile; }
  bool FollowTarget() const { return followTarget; }  // whether it should follow something
  bool LiesOnFloor() const { return onFloor; }        // only for projectiles

 private:
  void MoveToTarget();
  void FadeFor(float seconds);
  engine::Routine StopAfterTime(float seconds);
  void ShowBody(bool isVisible);

  // Set in the template
  bool isInstant = true;      // otherwise continuous; irrelevant for projectiles
  bool isProjectile = false;  // a third kind, whatever `isInstant` says
  float lifeTime = 2;
  float afterhitLifetime = 0;
  std::vector<engine::Ref<engine::Object>> hiddenByHit;  // the projectile's body
  bool followTarget = true;
  FollowingMode followingMode = FollowingMode::Position;  // what it copies from the object that it follows
  bool onFloor = false;  // for a projectile that shows an area: it stays on the floor, instead of at weapon height
  engine::Ref<engine::Particles> chips;   // fragments that break off the victim; may be null
  engine::Ref<engine::Particles> splash;  // played where a projectile hits; may be null

  std::vector<engine::Playable*> parts;  // everything that plays, except for the splash
  bool isFollowing = false;
  engine::Ref<engine::Object> target;  // the object it follows; becomes null if that is destroyed
};

}  // namespace presentation
