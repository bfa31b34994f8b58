#include "game/creatures/CreatureAnimation.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/animation/WeaponTrail.h"
#include "engine/core/Random.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/combat/Attack.h"
#include "game/foundation/Log.h"
#include "game/presentation/ElementLook.h"

namespace creatures {

using engine::Vector3;

// Clip data

// Marks the strike in a clip. If the creature throws something, its hand is empty from here on.
constexpr const char* strikeEvent = "Empty";

AnimationInfo::AnimationInfo(const engine::Clip& clip) : animation(&clip) {
  const auto* strike = clip.FindEvent(strikeEvent);
  strikeTime = strike ? strike->time * clip.length : clip.length;
  // Clips show the weapon again only if they have thrown it.
  throwsWeapon = clip.FindEvent("ShowSkinnedProjectile") != nullptr;
}

float AnimationInfo::Time() const {
  return animation->length;
}

// The track "travel" moves the body. It isn't a part of the model.
Vector3 AnimationInfo::TravelAt(float time) const {
  const auto travel = std::ranges::find(animation->tracks, "travel", &engine::Clip::Track::part);
  if (travel == animation->tracks.end()) return {};
  const Vector3 offset = travel->At(std::clamp(time / Time(), 0.0f, 1.0f)).shift - travel->At(0).shift;
  return {offset.x, 0, offset.z};
}

namespace {

// Never freed: projectiles in flight may outlive their creature and still use it.
const AnimationInfo& InfoOf(const engine::Clip& clip) {
  static std::map<const engine::Clip*, AnimationInfo> cache;
  return cache.try_emplace(&clip, clip).first->second;
}

int TypeOf(const combat::Attack& attack) {
  return static_cast<int>(attack.animationType);
}
bool IsLeap(const combat::Attack& attack) {
  return attack.animationType < 0;
}

// Returns the playback speed at which the clip strikes just when the attack launches its first payloads.
float SpeedForAttack(const AnimationInfo& clip, const combat::Attack& attack) {
  const float delay = attack.WindUpDuration();
  if (delay > 0) return clip.strikeTime / delay;
  // This attack hits immediately, so no clip could strike in time. It lasts as long as the whole attack instead.
  return clip.Time() / attack.TotalDuration();
}

}  // namespace

void CreatureAnimation::Describe(engine::Description<CreatureAnimation>& d) {
  OPTIONAL_FIELDS(skinnedProjectile);
  FUNCTIONS(ShowSkinnedProjectile, HideSkinnedProjectile);
  d.AddFunction(strikeEvent, &CreatureAnimation::OnStrike);
}

void CreatureAnimation::OnCreate() {
  engine::Animator* found = Owner().Get<engine::Animator>();
  animator = found ? found : &Owner().Add<engine::Animator>();
  for (engine::WeaponTrail* trail : Owner().AllInSubtree<engine::WeaponTrail>()) trails.push_back(*trail);
}

// Clips

// Returns the clips name0, name1 and so on or, if there are none, the one called just `name`.
CreatureAnimation::Animations CreatureAnimation::FindAnimations(const std::string& name) const {
  Animations found;
  while (const engine::Clip* clip = animator->FindClip(name + std::to_string(found.size())))
    found.push_back(&InfoOf(*clip));
  if (!found.empty()) return found;

  const engine::Clip* single = animator->FindClip(name);
  if (single) found.push_back(&InfoOf(*single));
  return found;
}

const CreatureAnimation::Animations& CreatureAnimation::AttackAnimations(int type) const {
  const auto [entry, isNew] = attacks.try_emplace(type);
  Animations& found = entry->second;
  if (!isNew) return found;

  found = FindAnimations("attack" + std::to_string(type));
  const engine::Clip* forAllTypes = animator->FindClip("attack");
  if (found.empty() && forAllTypes) found.push_back(&InfoOf(*forAllTypes));
  return found;
}

const AnimationInfo* CreatureAnimation::FindAnimation(const combat::Attack& attack) const {
  if (IsLeap(attack)) return nullptr;
  const Animations& all = AttackAnimations(TypeOf(attack));
  return all.empty() ? nullptr : all.front();
}

int CreatureAnimation::RandomIndex(const Animations& animations) const {
  return animations.size() > 1 ? app::App::Service<engine::Random>().Next(static_cast<int>(animations.size())) : 0;
}

// Attacks

const AnimationInfo* CreatureAnimation::PlayAttack(const combat::Attack& attack) {
  TintWeaponTrails(attack);
  current = nullptr;
  animator->Set("attack_type", TypeOf(attack));
  if (IsLeap(attack)) {
    animator->Set("flying", true);
    animator->SetTrigger("jump");
    return nullptr;
  }
  if (!animator->HasPlan()) return nullptr;  // this creature isn't animated at all

  const Animations& all = AttackAnimations(TypeOf(attack));
  if (all.empty()) {
    throw std::runtime_error(fmt::format("No attack animation associated with parameter {}.", attack.animationType));
  }
  const int chosen = RandomIndex(all);
  current = all[static_cast<size_t>(chosen)];
  clipSpeed = SpeedForAttack(*current, attack);
  animator->Set("attack_subtype", chosen);
  animator->SetTrigger("attack");
  SetAttackSpeed(1);
  return current;
}

void CreatureAnimation::SetAttackSpeed(float value) {
  animator->Set("attack_speed", value * clipSpeed);
}

// Tints the weapon trails in the colour of the attack's element.
void CreatureAnimation::TintWeaponTrails(const combat::Attack& attack) {
  constexpr float strength = 0.8f;
  const config::DamageType element = attack.Element();
  const bool isPlain = element == config::DamageType::Physical;
  const engine::Colour tint = isPlain ? engine::colours::clear : presentation::LookOf(element).edge.WithAlpha(strength);
  for (auto& trail : trails) trail->tint = tint;
}

void CreatureAnimation::Land() {
  animator->SetTrigger("land");
}

void CreatureAnimation::StopFlying() {
  animator->Set("flying", false);
}

// Walking

void CreatureAnimation::SetIsMoving(bool value) {
  if (value)
    animator->Set("move_type", RandomIndex(FindAnimations("walk")));
  else
    animator->Set("idle_type", RandomIndex(FindAnimations("idle")));
  animator->Set("moving", value);
}

void CreatureAnimation::SetMoveSpeed(float value) {
  animator->Set("move_speed", value);
}

// Damage and death

void CreatureAnimation::GotHit(float duration) {
  const Animations all = FindAnimations("hit");
  if (all.empty()) return;
  const int chosen = RandomIndex(all);
  animator->Set("hit_type", chosen);
  animator->Set("hit_speed", all[static_cast<size_t>(chosen)]->Time() / duration);
  animator->SetTrigger("got_hit");
}

void CreatureAnimation::SetIsStunned(bool value) {
  animator->Set("stunned", value);
}
void CreatureAnimation::Dead() {
  animator->SetTrigger("dead");
}
void CreatureAnimation::AscendFromTheDead() {
  animator->SetTrigger("ascend");
}

// Spawning

engine::Routine CreatureAnimation::WaitForSpawn(std::function<void()> onEnded) {
  co_await engine::Seconds(animator->Length());
  onEnded();
}

void CreatureAnimation::InterruptSpawn() {
  StopRoutines();
  if (animator->State() == "base.spawn")
    animator->SetTrigger("spawn_interrupted");
  else if (animator->HasPlan())
    LOG_ERROR("The spawn state of {} must be named \"base.spawn\"", Owner().Name());
}

// Weapon or projectile in its hand

void CreatureAnimation::ShowSkinnedProjectile() {
  if (skinnedProjectile) skinnedProjectile->SetActive(true);
}
void CreatureAnimation::HideSkinnedProjectile() {
  if (skinnedProjectile) skinnedProjectile->SetActive(false);
}
void CreatureAnimation::OnStrike() {
  if (current && current->throwsWeapon) HideSkinnedProjectile();
}

}  // namespace creatures
