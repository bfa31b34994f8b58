#include "game/creatures/CreatureController.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/animation/WeaponTrail.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/combat/Attack.h"
#include "game/foundation/Log.h"
#include "game/presentation/ElementLook.h"

namespace creatures {

using engine::Vector3;

// Clip data

AnimationInfo::AnimationInfo(const engine::Clip& clip)
    : Animation(&clip), HideProjectileOnEmptyEvent(clip.FindEvent("ShowSkinnedProjectile") != nullptr) {
  const auto* strike = clip.FindEvent("Empty");
  ControlTime = (strike ? strike->time : 1) * clip.length;
}

float AnimationInfo::Time() const {
  return Animation->length;
}

Vector3 AnimationInfo::GetPosition(float time) const {
  const auto travel = std::ranges::find(Animation->tracks, "travel", &engine::Clip::Track::part);
  if (travel == Animation->tracks.end()) return {};
  const Vector3 offset = travel->At(std::clamp(time / Time(), 0.0f, 1.0f)).shift - travel->At(0).shift;
  return {offset.x, 0, offset.z};
}

namespace {

// Never freed: projectiles in flight may outlive their creature and still use it.
const AnimationInfo& InfoOf(const engine::Clip& clip) {
  static std::map<const engine::Clip*, AnimationInfo> cache;
  return cache.try_emplace(&clip, clip).first->second;
}

}  // namespace

void CreatureController::Describe(engine::Description<CreatureController>& d) {
  OPTIONAL_FIELDS(skinnedProjectile);
  OPERATIONS(Empty, ShowSkinnedProjectile, HideSkinnedProjectile);
}

void CreatureController::OnCreate() {
  engine::Animator* found = Owner().Get<engine::Animator>();
  animator = found ? found : &Owner().Add<engine::Animator>();
  for (engine::WeaponTrail* trail : Owner().AllInSubtree<engine::WeaponTrail>()) trails.push_back(*trail);
}

// Clips

CreatureController::Animations CreatureController::FindAnimations(const std::string& name) const {
  Animations found;
  while (const engine::Clip* clip = animator->FindClip(name + std::to_string(found.size())))
    found.push_back(&InfoOf(*clip));
  const engine::Clip* unnumbered = found.empty() ? animator->FindClip(name) : nullptr;
  if (unnumbered) found.push_back(&InfoOf(*unnumbered));
  return found;
}

const CreatureController::Animations& CreatureController::AttackAnimations(int type) const {
  const auto [entry, isNew] = attacks.try_emplace(type);
  if (!isNew) return entry->second;
  entry->second = FindAnimations("attack" + std::to_string(type));
  const engine::Clip* fallback = animator->FindClip("attack");
  if (entry->second.empty() && fallback) entry->second.push_back(&InfoOf(*fallback));
  return entry->second;
}

const AnimationInfo* CreatureController::FindAnimation(const combat::Attack& attack) const {
  if (attack.Threshold < 0) return nullptr;
  const Animations& all = AttackAnimations(static_cast<int>(attack.Threshold));
  return all.empty() ? nullptr : all.front();
}

int CreatureController::RandomIndex(const Animations& animations) const {
  return animations.size() > 1 ? app::App::Service<engine::Random>().Next(static_cast<int>(animations.size())) : 0;
}

// Actions

const AnimationInfo* CreatureController::Attack(const combat::Attack& attack, float attackSpeedMultiplier) {
  TintWeaponTrails(attack);
  current = nullptr;
  const int type = static_cast<int>(attack.Threshold);
  animator->Set("attack_type", type);
  if (attack.Threshold < 0) {
    animator->Set("flying", true);
    animator->SetTrigger("jump");
    return nullptr;
  }
  if (!animator->HasPlan()) return nullptr;

  const Animations& all = AttackAnimations(type);
  if (all.empty()) {
    throw std::runtime_error(fmt::format("No attack animation associated with parameter {}.", attack.Threshold));
  }
  const int chosen = RandomIndex(all);
  current = all[static_cast<size_t>(chosen)];

  // An attack that hits immediately stretches its clip over its whole duration.
  const float delay = attack.DamageDelay();
  const float speed = delay > 0 ? current->ControlTime / delay : current->Time() / attack.TotalDuration();
  currentSpeed = speed * attackSpeedMultiplier;
  animator->Set("attack_subtype", chosen);
  animator->Set("attack_speed", currentSpeed);
  animator->SetTrigger("attack");
  return current;
}

// Tints the weapon trails in the colour of the attack's element.
void CreatureController::TintWeaponTrails(const combat::Attack& attack) {
  constexpr float strength = 0.8f;
  const config::DamageType element = attack.Element();
  const bool isPlain = element == config::DamageType::Physical;
  const engine::Colour tint = isPlain ? engine::colours::clear : presentation::LookOf(element).edge.WithAlpha(strength);
  for (auto& trail : trails) trail->tint = tint;
}

void CreatureController::Land() {
  animator->SetTrigger("land");
}

void CreatureController::StopFlight() {
  animator->Set("flying", false);
}

void CreatureController::GotHit(float duration) {
  const Animations all = FindAnimations("hit");
  if (all.empty()) return;
  const int chosen = RandomIndex(all);
  animator->Set("hit_type", chosen);
  animator->Set("hit_speed", all[static_cast<size_t>(chosen)]->Time() / duration);
  animator->SetTrigger("got_hit");
}

void CreatureController::Dead() {
  animator->SetTrigger("dead");
}
void CreatureController::AscendFromTheDead() {
  animator->SetTrigger("ascend");
}

void CreatureController::SetIsStunned(bool value) {
  animator->Set("stunned", value);
}
void CreatureController::SetIsMoving(bool value) {
  if (value)
    animator->Set("move_type", RandomIndex(FindAnimations("walk")));
  else
    animator->Set("idle_type", RandomIndex(FindAnimations("idle")));
  animator->Set("moving", value);
}
void CreatureController::SetMoveSpeed(float value) {
  animator->Set("move_speed", value);
}

// Spawning

void CreatureController::Spawn(std::function<void()> onEnded) {
  WaitForSpawn(std::move(onEnded));
}

engine::Routine CreatureController::WaitForSpawn(std::function<void()> onEnded) {
  co_await engine::Seconds(animator->Length());
  onEnded();
}

void CreatureController::InterruptSpawn() {
  StopRoutines();
  if (animator->State() == "base.spawn")
    animator->SetTrigger("spawn_interrupted");
  else if (animator->HasPlan())
    LOG_ERROR("The spawn state of {} must be named \"base.spawn\"", Owner().Name());
}

// Projectile in hand

void CreatureController::ShowSkinnedProjectile() {
  if (skinnedProjectile) skinnedProjectile->SetActive(true);
}
void CreatureController::HideSkinnedProjectile() {
  if (skinnedProjectile) skinnedProjectile->SetActive(false);
}
void CreatureController::Empty() {
  if (current && current->HideProjectileOnEmptyEvent) HideSkinnedProjectile();
}

}  // namespace creatures
