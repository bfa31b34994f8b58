#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

namespace combat {
class Attack;
}
namespace engine {
class Animator;
struct Clip;
class WeaponTrail;
}  // namespace engine

namespace creatures {

// Gameplay data of an animation clip: when it strikes and how far it moves the body. This root motion is relative to
// the clip's start and the creature's facing. It comes from the "travel" track, which animates no part of the model.
struct AnimationInfo {
  explicit AnimationInfo(const engine::Clip& clip);

  const engine::Clip* Animation;
  float ControlTime;                // seconds until the strike: the "Empty" event, or the end of the clip
  bool HideProjectileOnEmptyEvent;  // for a thrown weapon, which the clip shows again later

  float Time() const;                             // length in seconds
  engine::Vector3 GetPosition(float time) const;  // root motion up to then
  engine::Vector3 ControlPosition() const { return GetPosition(ControlTime); }
  engine::Vector3 EndPosition() const { return GetPosition(Time()); }
};

// Animates a creature but never makes gameplay decisions. If a movement has several clips, numbered from 0, it plays a
// random one: walk0 or walk1 for walking, attack20 or attack21 for attacks with threshold 2.
class CreatureController : public engine::Component {
 public:
  static void Describe(engine::Description<CreatureController>& d);
  void OnCreate() override;

  // Plays the clip so that it strikes just as the attack launches its first payloads. Returns null for a leap.
  const AnimationInfo* Attack(const combat::Attack& attack, float attackSpeedMultiplier);
  // First of the clips that `Attack` may play for this attack; null for a leap.
  const AnimationInfo* FindAnimation(const combat::Attack& attack) const;
  float CurrentAnimationInfoSpeed() const { return currentSpeed; }  // of the last attack's clip
  void Land();                                                      // after a dash or leap
  void StopFlight();                                                // even in mid-leap
  void GotHit(float duration);                                      // seconds
  void Dead();
  void AscendFromTheDead();

  void SetIsStunned(bool value);
  void SetIsMoving(bool value);
  void SetMoveSpeed(float value);  // playback speed of the walk clip; 1 is normal

  void Spawn(std::function<void()> onEnded);  // `onEnded` is called after the spawn animation
  void InterruptSpawn();

  // Also called by animation events
  void ShowSkinnedProjectile();
  void HideSkinnedProjectile();
  void Empty();  // the moment of the strike

 private:
  using Animations = std::vector<const AnimationInfo*>;
  Animations FindAnimations(const std::string& name) const;
  const Animations& AttackAnimations(int type) const;
  int RandomIndex(const Animations& animations) const;
  void TintWeaponTrails(const combat::Attack& attack);
  engine::Routine WaitForSpawn(std::function<void()> onEnded);

  engine::Ref<engine::Animator> animator;
  std::vector<engine::Ref<engine::WeaponTrail>> trails;  // of its weapons
  engine::Ref<engine::Object> skinnedProjectile;         // in the creature's hand; may be null
  mutable std::map<int, Animations> attacks;             // by threshold; filled on demand
  const AnimationInfo* current = nullptr;
  float currentSpeed = 0;
};

}  // namespace creatures
