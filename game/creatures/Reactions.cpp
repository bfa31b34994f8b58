#include "game/creatures/Reactions.h"

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureAnimation.h"

namespace creatures {

namespace {

// Staggering
constexpr float pushShare = 0.7f;                // of the push of the hit
constexpr float pushTime = 0.17f, pause = 0.2f;  // seconds
constexpr float staggerAnimationLength = 0.3f;   // seconds

// Death
constexpr float throwSpeed = 7, throwTime = 0.3f;

}  // namespace

// Pushes

float Reactions::Push::Progress() const {
  const double time = engine::Time::Now() - start;
  return time < duration ? static_cast<float>(time) / duration : 1;
}

// `offset` is room-local. The push ends at the edge of the navmesh, and always on the floor.
Reactions::Push Reactions::PushBy(engine::Vector2 offset, float duration) const {
  const engine::Vector2 target = creature.LocalPosition() + offset;
  const DynamicAgent* agent = creature.Movement().AttachedAgent();
  const engine::Vector2 end = agent ? agent->ClampPosition(target) : target;
  return {.from = creature.Position(),
          .to = creature.LocalToWorld(end),
          .start = engine::Time::Now(),
          .duration = duration};
}

void Reactions::ApplyPush() {
  if (!push) return;
  const engine::Vector3 step = push->Position() - creature.Position();
  creature.Movement().deltaMove += {step.x, 0, step.z};
}

// Staggering

void Reactions::BeginStagger() {
  staggerStart = engine::Time::Now();
  push = PushBy(gotHitVector * pushShare, pushTime);
  creature.Movement().currentMoveSpeed = 0;
  creature.Animation().GotHit(staggerAnimationLength);
}

void Reactions::Stagger() {
  ApplyPush();
  const bool isOver = engine::Time::Now() - staggerStart > pushTime + pause;
  if (!isOver) return;
  EndStunInTime();
  creature.Send(stun ? Event::Stun : Event::GotHitEnded);
}

// Stuns and knockbacks

void Reactions::Stun(std::shared_ptr<const combat::StunEffect> effect) {
  const float duration = effect->duration;
  push.reset();
  BeginStun(std::move(effect), duration);
}

void Reactions::Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction) {
  const float duration = effect->stunDuration;
  push = PushBy(direction * effect->amount, effect->duration);
  BeginStun(std::move(effect), duration);
}

void Reactions::BeginStun(std::shared_ptr<const combat::SkillEffect> effect, float duration) {
  stun = effect;
  stunEnd = engine::Time::Now() + duration;
  creature.Effects().Apply(std::move(effect), duration);
  creature.Send(Event::Stun);
}

void Reactions::UpdateStun() {
  if (const auto* knockback = dynamic_cast<const combat::KnockbackEffect*>(stun.get())) {
    ApplyPush();
    const bool isFlying = push && push->Progress() < 1;
    if (isFlying) creature.OnThrownBack(*knockback);
  }
  EndStunInTime();
  if (!stun) creature.Send(Event::StunEnded);
}

void Reactions::EndStunInTime() {
  if (stun && engine::Time::Now() >= stunEnd) creature.Effects().Remove(*std::exchange(stun, nullptr));
}

// Death

void Reactions::BeginFall() {
  // Without a deadly blow, the offset is zero. Even so, the push ends on the floor, which brings down a creature that
  // died in mid-leap.
  engine::Vector2 offset;
  if (deadlyBlowFrom) {
    const engine::Vector2 fromAttacker = creature.LocalPosition() - creature.WorldToLocal(*deadlyBlowFrom);
    offset = engine::Normalized(fromAttacker) * throwSpeed * throwTime;
  }
  push = PushBy(offset, throwTime);
}

void Reactions::Fall() {
  if (!push) return;
  creature.Owner().SetPosition(push->Position());
  if (push->Progress() == 1) push.reset();  // from now on, the body may sink into the ground
}

void Reactions::Reset() {
  push.reset();
  stun = nullptr;
  gotHitVector = {};
  deadlyBlowFrom.reset();
}

}  // namespace creatures
