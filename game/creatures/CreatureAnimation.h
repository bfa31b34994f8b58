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
// The strike is the moment when the weapon hits or the projectile leaves the hand.
struct AnimationInfo {
  explicit AnimationInfo(const engine::Clip& clip);

  const engine::Clip* animation;
  float strikeTime;   // seconds from the start of the clip; the end of the clip if it has no strike
  bool throwsWeapon;  // the hand is empty after the strike

  float Time() const;  // length of the clip in seconds

  // How far the clip has moved the body at a certain time. Relative to where the creature was at the start of the clip,
  // and to its facing.
  engine::Vector3 TravelAt(float time) const;
  engine::Vector3 TravelUntilStrike() const { return TravelAt(strikeTime); }
  engine::Vector3 TotalTravel() const { return TravelAt(Time()); }
};

// Animates a creature but never makes gameplay decisions. It sets the parameters of the animator's plan,
// content/animations/creature.txt, and the plan decides which clip plays.
//
// Clips are found by their names. If there are several for the same movement, they are numbered from 0, and each time a
// random one plays:
//
// | Movement                    | Clips                                                  |
// |-----------------------------|--------------------------------------------------------|
// | walking                     | walk0, walk1, ...                                      |
// | attack with animationType 2 | attack20, attack21, ...; or else attack2; or attack    |
// | leap                        | jump, and then land. Its animationType is negative     |
class CreatureAnimation : public engine::Component {
 public:
  static void Describe(engine::Description<CreatureAnimation>& d);
  void OnCreate() override;

  // Attacks. Both return null for a leap, and for creatures without animations.
  const AnimationInfo* PlayAttack(const combat::Attack& attack);
  const AnimationInfo* FindAnimation(const combat::Attack& attack) const;  // the first that may play for this attack
  float AttackClipSpeed() const { return clipSpeed; }  // playback speed of the last attack, at attack speed 1
  void SetAttackSpeed(float value);                    // may change during an attack

  // A leap loops in the air until one of these ends it. `Land` plays the landing, when the creature has arrived.
  // `StopFlying` is for after each attack: it ends a leap that was interrupted, and does nothing otherwise.
  void Land();
  void StopFlying();

  // Walking
  void SetIsMoving(bool value);
  void SetMoveSpeed(float value);  // playback speed of the walk clip; 1 is normal

  // Damage and death
  void GotHit(float duration);  // seconds
  void SetIsStunned(bool value);
  void Dead();
  void AscendFromTheDead();

  // Spawning. The spawn animation starts by itself.
  engine::Routine WaitForSpawn(std::function<void()> onEnded);  // `onEnded` is called after the animation
  void InterruptSpawn();

  // The weapon or projectile in the creature's hand. Clips can call these functions, too.
  void ShowSkinnedProjectile();
  void HideSkinnedProjectile();
  void OnStrike();  // hides the weapon if the clip throws it

 private:
  using Animations = std::vector<const AnimationInfo*>;
  Animations FindAnimations(const std::string& name) const;
  const Animations& AttackAnimations(int type) const;
  int RandomIndex(const Animations& animations) const;
  void TintWeaponTrails(const combat::Attack& attack);

  engine::Ref<engine::Animator> animator;
  std::vector<engine::Ref<engine::WeaponTrail>> trails;  // of its weapons
  engine::Ref<engine::Object> skinnedProjectile;         // in its hand; may be null
  mutable std::map<int, Animations> attacks;             // by type; each is filled when it is first needed

  const AnimationInfo* current = nullptr;  // clip of the last attack; null if that was a leap
  float clipSpeed = 0;
};

}  // namespace creatures
