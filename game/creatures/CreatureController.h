#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

namespace combat {
class Attack;
}
namespace engine {
struct Clip;
}

namespace creatures {

// A clip of an attack or a hit, and how it carries the body. Travel is counted from where the clip begins, ahead of the
// creature's facing.
struct AnimationInfo {
  int Parameter = 0;  // which attack it shows
  const engine::Clip* Animation = nullptr;
  float ControlTime = 0;  // seconds until it strikes

  float Time() const;                             // its length in seconds
  engine::Vector3 GetPosition(float time) const;  // the travel by then
  engine::Vector3 ControlPosition() const { return GetPosition(ControlTime); }
  engine::Vector3 EndPosition() const { return GetPosition(Time()); }
};

// Shows what a creature does: it moves the model, and never decides anything.
class CreatureController : public engine::Component {
 public:
  // The clip is played so that it strikes when the attack's first payloads leave. None for a leap.
  const AnimationInfo* Attack(const combat::Attack& attack, float attackSpeedMultiplier);
  // What it would play for the attack, or one like it; none for a leap.
  const AnimationInfo* FindAnimation(const combat::Attack& attack) const;
  void Land();                  // after a dash or leap
  void GotHit(float duration);  // seconds
  void Dead();
  void AscendFromTheDead();

  void SetIsStunned(bool value);
  void SetIsMoving(bool value);
  void SetMoveSpeed(float value);  // of the walk, 1 as it was drawn

  void Spawn(std::function<void()> onEnded);
  void InterruptSpawn();

  bool HasSkinnedProjectile() const { return static_cast<bool>(skinnedProjectile); }
  void ShowSkinnedProjectile();
  void HideSkinnedProjectile();

 private:
  engine::Routine WaitForSpawn(std::function<void()> onEnded);

  engine::Ref<engine::Object> skinnedProjectile;
};

}  // namespace creatures
