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

// What the rules of the game need to know about an animation clip: when it strikes, and how far it moves the body.
//
// The strike is the moment when the weapon hits or the projectile leaves the hand. Clips mark it with the event
// "Empty". Names with "Control" refer to the strike.
struct AnimationInfo {
  explicit AnimationInfo(const engine::Clip& clip);

  const engine::Clip* Animation;
  float ControlTime;                // seconds until the strike; without one, the length of the clip
  bool HideProjectileOnEmptyEvent;  // the strike throws the weapon, so the hand must be empty afterwards

  float Time() const;  // length of the clip in seconds

  // How far the clip has moved the body at a certain time. Relative to where the creature was at the start of the clip,
  // and to its facing.
  engine::Vector3 GetPosition(float time) const;
  engine::Vector3 ControlPosition() const { return GetPosition(ControlTime); }
  engine::Vector3 EndPosition() const { return GetPosition(Time()); }
};

// Animates a creature but never makes gameplay decisions. It sets the parameters of the animator's plan,
// content/animations/creature.txt, and the plan decides which clip plays.
//
// Clips are found by their names:
// - If a movement has several clips, they are numbered, and each time a random one plays: walk0, walk1.
// - The name of an attack contains its type, which is the attack's `Threshold`: attack2 or, if there are several,
//   attack20 and attack21. "attack" is for all types that have no clip of their own.
// - An attack with a negative type is a leap, and always plays the same clip.
class CreatureController : public engine::Component {
 public:
  static void Describe(engine::Description<CreatureController>& d);
  void OnCreate() override;

  // Attacks

  // Plays a clip so that it strikes just when the attack launches its first payloads. Returns null for a leap.
  const AnimationInfo* Attack(const combat::Attack& attack, float attackSpeedMultiplier);
  float CurrentAnimationInfoSpeed() const { return currentSpeed; }  // at which the clip of the last attack plays
  // Returns the first of the clips that `Attack` may play for this attack, or null for a leap.
  const AnimationInfo* FindAnimation(const combat::Attack& attack) const;
  void Land();        // call at the end of each dash or leap
  void StopFlight();  // call after each attack; it may have been interrupted in mid-leap

  // Walking
  void SetIsMoving(bool value);
  void SetMoveSpeed(float value);  // playback speed of the walk clip; 1 is normal

  // Damage and death
  void GotHit(float duration);  // seconds
  void SetIsStunned(bool value);
  void Dead();
  void AscendFromTheDead();

  // Spawning
  void Spawn(std::function<void()> onEnded);  // `onEnded` is called after the spawn animation
  void InterruptSpawn();

  // The weapon or projectile in the creature's hand. These are also called by events in the clips.
  void ShowSkinnedProjectile();
  void HideSkinnedProjectile();
  void Empty();  // called at the strike; empties the hand if the weapon was thrown

 private:
  using Animations = std::vector<const AnimationInfo*>;
  Animations FindAnimations(const std::string& name) const;
  const Animations& AttackAnimations(int type) const;
  int RandomIndex(const Animations& animations) const;
  void TintWeaponTrails(const combat::Attack& attack);
  engine::Routine WaitForSpawn(std::function<void()> onEnded);

  engine::Ref<engine::Animator> animator;
  std::vector<engine::Ref<engine::WeaponTrail>> trails;  // of its weapons
  engine::Ref<engine::Object> skinnedProjectile;         // in its hand; may be null
  mutable std::map<int, Animations> attacks;             // by type; each is filled when it is first needed

  const AnimationInfo* current = nullptr;  // clip of the last attack; null if that was a leap
  float currentSpeed = 0;
};

}  // namespace creatures
