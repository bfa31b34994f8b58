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
class SwingArc;
}  // namespace engine

namespace creatures {

// A movement as the rules see it: when it strikes, and how it carries the body. The way is that of the clip's track
// "travel", which no model has as a part. It counts from where the clip begins, ahead of the creature's facing.
struct AnimationInfo {
  explicit AnimationInfo(const engine::Clip& clip);

  const engine::Clip* Animation;
  float ControlTime;                // seconds until it strikes: its event "Empty", else its end
  bool HideProjectileOnEmptyEvent;  // what it throws, it shows again later

  float Time() const;                             // its length in seconds
  engine::Vector3 GetPosition(float time) const;  // the travel by then
  engine::Vector3 ControlPosition() const { return GetPosition(ControlTime); }
  engine::Vector3 EndPosition() const { return GetPosition(Time()); }
};

// Shows what a creature does: it moves the model, and never decides anything. Of a movement that has several clips,
// numbered from 0, it shows any: walk0, walk1, and attack20, attack21 for the attacks of threshold 2.
class CreatureController : public engine::Component {
 public:
  static void Describe(engine::Description<CreatureController>& d);
  void OnCreate() override;

  // The clip is played so that it strikes when the attack's first payloads leave. None for a leap.
  const AnimationInfo* Attack(const combat::Attack& attack, float attackSpeedMultiplier);
  // What it would play for the attack, or one like it; none for a leap.
  const AnimationInfo* FindAnimation(const combat::Attack& attack) const;
  float CurrentAnimationInfoSpeed() const { return currentSpeed; }  // of the last attack's clip
  void Land();                                                      // after a dash or leap
  void StopFlight();                                                // in the middle of a leap
  void GotHit(float duration);                                      // seconds
  void Dead();
  void AscendFromTheDead();

  void SetIsStunned(bool value);
  void SetIsMoving(bool value);
  void SetMoveSpeed(float value);  // of the walk, 1 as it was drawn

  void Spawn(std::function<void()> onEnded);  // which is called once the body has come up
  void InterruptSpawn();

  // Called by the clips, too
  void ShowSkinnedProjectile();
  void HideSkinnedProjectile();
  void Empty();  // the strike

 private:
  using Animations = std::vector<const AnimationInfo*>;
  Animations FindAnimations(const std::string& name) const;
  const Animations& AttackAnimations(int type) const;
  int AnyOf(const Animations& animations) const;
  void LendColour(const combat::Attack& attack);
  engine::Routine WaitForSpawn(std::function<void()> onEnded);

  engine::Ref<engine::Animator> animator;
  std::vector<engine::Ref<engine::SwingArc>> trails;  // of its weapons
  engine::Ref<engine::Object> skinnedProjectile;      // in the creature's hand; may be none
  mutable std::map<int, Animations> attacks;          // by threshold, found when first asked for
  const AnimationInfo* current = nullptr;
  float currentSpeed = 0;
};

}  // namespace creatures
