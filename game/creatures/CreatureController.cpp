/*
 * Turns what happens to a creature into parameters and triggers for its animator. OnCreate must
 * run first, since it finds or adds the animator that the other methods use unchecked. PlayAttack
 * picks a clip, scales its speed so that the strike coincides with the damage, and remembers it in
 * `current`, which OnStrike reads later to decide whether the hand is now empty. Attack clips are
 * looked up once per type and kept, while walk, idle and hit clips are looked up on each use.
 */
#include "game/creatures/CreatureController.h"

#include <fmt/format.h>

#include "engine/animation/Animator.h"
#include "engine/animation/WeaponTrail.h"
#include "engine/core/Random.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/combat/Attack.h"
#include "game/foundation/Log.h"
#include "game/presentation/ElementLook.h"

namespace creatures {

constexpr const char* strikeEvent = "Empty";  // marks the strike in a clip

float StrikeTime(const engine::Clip& clip) {
  const auto* strike = clip.FindEvent(strikeEvent);
  // The event's time is a fraction of the clip: 0.4 in a clip of 2 seconds means a strike at 0.8
  // seconds.
  return strike ? strike->time * clip.length : clip.length;
}

namespace {

// Clips show the weapon again only if they have thrown it.
bool ThrowsWeapon(const engine::Clip& clip) {
  return clip.FindEvent("ShowSkinnedProjectile") != nullptr;
}

int TypeOf(const combat::Attack& attack) {
  return static_cast<int>(attack.AnimationType);
}
bool IsLeap(const combat::Attack& attack) {
  return attack.AnimationType < 0;
}

// Returns the playback speed at which the clip strikes just when the attack launches its first payloads.
float SpeedForAttack(const engine::Clip& clip, const combat::Attack& attack) {
  const float delay = attack.DamageDelay();
  // A strike at 0.8 seconds and a delay of 0.4 give speed 2, so the clip reaches its strike after
  // 0.4 seconds. The check also avoids a division by zero.
  if (delay > 0) return StrikeTime(clip) / delay;
  // This attack hits immediately, so no clip could strike in time. It lasts as long as the whole attack instead.
  return clip.length / attack.TotalDuration();
}

}  // namespace

void CreatureController::Describe(engine::Description<CreatureController>& d) {
  OPTIONAL_FIELDS(skinnedProjectile);
  OPERATIONS(ShowSkinnedProjectile, HideSkinnedProjectile);
  // Registered under the name of the clip event, so that the strike itself can call OnStrike.
  d.AddOperation(strikeEvent, &CreatureController::OnStrike);
}

void CreatureController::OnCreate() {
  engine::Animator* found = Owner().Get<engine::Animator>();
  animator = found ? found : &Owner().Add<engine::Animator>();
  // Trails are collected only here. One that joins the subtree later isn't tinted.
  for (engine::WeaponTrail* trail : Owner().AllInSubtree<engine::WeaponTrail>()) trails.push_back(*trail);
}

// Clips

// Returns the clips name0, name1 and so on or, if there are none, the one called just `name`.
CreatureController::Clips CreatureController::FindClips(const std::string& name) const {
  // The count so far doubles as the next number to look for, so a gap ends the search: walk0,
  // walk1 and walk3 yield two clips.
  Clips found;
  while (const engine::Clip* clip = animator->FindClip(name + std::to_string(found.size()))) found.push_back(clip);
  if (!found.empty()) return found;

  const engine::Clip* single = animator->FindClip(name);
  if (single) found.push_back(single);
  return found;
}

const CreatureController::Clips& CreatureController::AttackClips(int type) {
  // Inserts an empty list for a new type, so even a fruitless search isn't repeated. References to
  // the lists stay valid as the map grows, because std::map doesn't move its entries.
  const auto [entry, isNew] = attacks.try_emplace(type);
  Clips& found = entry->second;
  if (!isNew) return found;

  found = FindClips("attack" + std::to_string(type));
  const engine::Clip* forAllTypes = animator->FindClip("attack");
  if (found.empty() && forAllTypes) found.push_back(forAllTypes);
  return found;
}

int CreatureController::RandomIndex(const Clips& clips) const {
  // Returns 0 for an empty list as well, so callers that use the result as an index must check for
  // that first.
  return clips.size() > 1 ? app::App::Service<engine::Random>().Next(static_cast<int>(clips.size())) : 0;
}

// Attacks

void CreatureController::PlayAttack(const combat::Attack& attack, float attackSpeedMultiplier) {
  TintWeaponTrails(attack);
  // Cleared before anything can return or throw, so OnStrike can't act on the clip of an earlier
  // attack.
  current = nullptr;
  animator->Set("attack_type", TypeOf(attack));
  if (IsLeap(attack)) {
    animator->Set("flying", true);
    animator->SetTrigger("jump");
    return;
  }
  // Has to come before the search for clips, or a creature without a plan would end in the
  // exception below.
  if (!animator->HasPlan()) return;  // this creature isn't animated at all

  const Clips& all = AttackClips(TypeOf(attack));
  if (all.empty()) {
    throw std::runtime_error(fmt::format("No attack animation associated with parameter {}.", attack.AnimationType));
  }
  const int chosen = RandomIndex(all);
  current = all[static_cast<size_t>(chosen)];
  animator->Set("attack_subtype", chosen);
  // With a clip speed of 2 and a multiplier of 1.5, the clip plays at 3. The parameters are set
  // before the trigger, so they are in place when the plan reacts to it.
  animator->Set("attack_speed", SpeedForAttack(*current, attack) * attackSpeedMultiplier);
  animator->SetTrigger("attack");
}

// Tints the weapon trails in the colour of the attack's element.
void CreatureController::TintWeaponTrails(const combat::Attack& attack) {
  constexpr float strength = 0.8f;
  const config::DamageType element = attack.Element();
  const bool isPlain = element == config::DamageType::Physical;
  // Physical attacks set a tint too, or the colour of the previous element would linger.
  const engine::Colour tint = isPlain ? engine::colours::clear : presentation::LookOf(element).edge.WithAlpha(strength);
  for (auto& trail : trails) trail->tint = tint;
}

void CreatureController::Land() {
  animator->SetTrigger("land");
}

void CreatureController::CancelLeap() {
  animator->Set("flying", false);
}

// Walking

void CreatureController::SetIsMoving(bool value) {
  if (value)
    animator->Set("move_type", RandomIndex(FindClips("walk")));
  else
    animator->Set("idle_type", RandomIndex(FindClips("idle")));
  // Set last, so the plan already knows which variant to play when the creature starts or stops.
  animator->Set("moving", value);
}

void CreatureController::SetMoveSpeed(float value) {
  animator->Set("move_speed", value);
}

// Damage and death

void CreatureController::GotHit(float duration) {
  const Clips all = FindClips("hit");
  if (all.empty()) return;
  const int chosen = RandomIndex(all);
  animator->Set("hit_type", chosen);
  // Fits the clip into the duration: 0.6 seconds of clip in 0.3 seconds play at speed 2. The
  // duration must not be zero.
  animator->Set("hit_speed", all[static_cast<size_t>(chosen)]->length / duration);
  animator->SetTrigger("got_hit");
}

void CreatureController::SetIsStunned(bool value) {
  animator->Set("stunned", value);
}
void CreatureController::Dead() {
  animator->SetTrigger("dead");
}
void CreatureController::AscendFromTheDead() {
  animator->SetTrigger("ascend");
}

// Spawning

engine::Routine CreatureController::WaitForSpawn(std::function<void()> onEnded) {
  co_await engine::Seconds(animator->Length());
  onEnded();
}

void CreatureController::InterruptSpawn() {
  // Ends the routines of this component, so a WaitForSpawn among them never gets to call
  // `onEnded`.
  StopRoutines();
  if (animator->State() == "base.spawn")
    animator->SetTrigger("spawn_interrupted");
  else if (animator->HasPlan())
    LOG_ERROR("The spawn state of {} must be named \"base.spawn\"", Owner().Name());
}

// Weapon or projectile in its hand

void CreatureController::ShowSkinnedProjectile() {
  if (skinnedProjectile) skinnedProjectile->SetActive(true);
}
void CreatureController::HideSkinnedProjectile() {
  if (skinnedProjectile) skinnedProjectile->SetActive(false);
}
void CreatureController::OnStrike() {
  if (current && ThrowsWeapon(*current)) HideSkinnedProjectile();
}

}  // namespace creatures
