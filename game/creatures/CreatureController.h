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

// Seconds from the start of a clip to its strike: the moment when the weapon hits or the projectile leaves the hand. If
// it has none, this is the length of the clip.
float StrikeTime(const engine::Clip& clip);

// Animates a creature but never makes gameplay decisions. It sets the parameters of the animator's plan,
// content/animations/creature.txt, and the plan decides which clip plays.
//
// Clips are found by their names. If there are several for the same movement, they are numbered from 0, and each time a
// random one plays:
//
// | Movement                    | Clips                                                  |
// |-----------------------------|--------------------------------------------------------|
// | walking                     | walk0, walk1, ...                                      |
// | attack with AnimationType 2 | attack20, attack21, ...; or attack2; or else attack    |
// | leap                        | jump, and then land. Its AnimationType is negative     |
class CreatureController : public engine::Component {
 public:
  static void Describe(engine::Description<CreatureController>& d);
  void OnCreate() override;

  // Attacks
  void PlayAttack(const combat::Attack& attack, float attackSpeedMultiplier);
  void Land();        // call it when the creature has arrived after a dash or leap
  void CancelLeap();  // call it after each attack; if it was interrupted in mid-leap, the creature lands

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
  using Clips = std::vector<const engine::Clip*>;
  Clips FindClips(const std::string& name) const;
  const Clips& AttackClips(int type);
  int RandomIndex(const Clips& clips) const;
  void TintWeaponTrails(const combat::Attack& attack);

  engine::Ref<engine::Animator> animator;
  std::vector<engine::Ref<engine::WeaponTrail>> trails;  // of its weapons
  engine::Ref<engine::Object> skinnedProjectile;         // in its hand; may be null
  std::map<int, Clips> attacks;                          // by type; each is filled when it is first needed

  const engine::Clip* current = nullptr;  // of the last attack; null if that was a leap
};

}  // namespace creatures
