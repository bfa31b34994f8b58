#include "game/creatures/Reactions.h"

#include "engine/core/Time.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/Targets.h"
#include "game/creatures/monsters/BaseMonster.h"

namespace creatures {

namespace {

constexpr float staggerPush = 0.17f, staggerHold = 0.2f;  // seconds
constexpr float staggerLength = 0.3f;                     // of the animation
constexpr float staggerShare = 0.7f;                      // of the hit's push
constexpr float chainStunReach = 2.5f;                    // times the creature's own radius
constexpr float knockDeathSpeed = 7, knockDeathLength = 0.3f;

}  // namespace

// Pushes

float Reactions::Push::Progress() const {
  const double time = engine::Time::Now() - start;
  return time < duration ? static_cast<float>(time) / duration : 1;
}

Reactions::Push Reactions::PushBy(engine::Vector2 offset, float duration) const {
  const engine::Vector2 target = creature.LocalPosition() + offset;
  const DynamicAgent* agent = creature.Movement().AttachedAgent();
  const engine::Vector2 end = agent ? agent->ClampPosition(target) : target;
  return {creature.Position(), creature.LocalToWorld(end), engine::Time::Now(), duration};
}

void Reactions::ApplyPush() {
  const engine::Vector3 step = engine::Lerp(push.from, push.to, push.Progress()) - creature.Position();
  creature.Movement().DeltaMove += {step.x, 0, step.z};
}

// Staggering

void Reactions::BeginStagger() {
  push = PushBy(GotHitVector * staggerShare, staggerPush);
  creature.Movement().CurrentMoveSpeed = 0;
  creature.Controller().GotHit(staggerLength);
}

void Reactions::Stagger() {
  ApplyPush();
  if (engine::Time::Now() - push.start <= staggerPush + staggerHold) return;
  const bool isStunned = stun && engine::Time::Now() < stunEnd;
  creature.Send(isStunned ? events::Stun : events::GotHitEnded);
}

// Stuns

void Reactions::Stun(std::shared_ptr<const combat::StunEffect> effect) {
  const float duration = effect->Duration;
  push = {};
  BeginStun(std::move(effect), duration);
}

void Reactions::Knockback(std::shared_ptr<const combat::KnockbackEffect> effect, engine::Vector2 direction) {
  const float duration = effect->StunDuration;
  push = PushBy(direction * effect->Amount, effect->Duration);
  BeginStun(std::move(effect), duration);
}

void Reactions::BeginStun(std::shared_ptr<const combat::SkillEffect> effect, float duration) {
  stun = effect;
  stunEnd = engine::Time::Now() + duration;
  creature.Effects().Apply(std::move(effect), duration);
  creature.Send(events::Stun);
}

void Reactions::UpdateStun() {
  if (const auto* knockback = dynamic_cast<const combat::KnockbackEffect*>(stun.get())) {
    ApplyPush();
    if (push.Progress() < 1) StunNeighbours(*knockback);
  }
  if (engine::Time::Now() < stunEnd) return;
  if (const auto ended = std::exchange(stun, nullptr)) creature.Effects().Remove(*ended);
  creature.Send(events::StunEnded);
}

void Reactions::StunNeighbours(const combat::KnockbackEffect& knockback) {
  const world::Room* room = creature.CurrentRoom();
  if (!room || !IsAmong(room->OrdinaryMonsters, creature)) return;
  for (BaseMonster* neighbour : room->Monsters()) {
    if (!neighbour->IsAvailable() || neighbour->IsStunned()) continue;
    if (engine::Distance(neighbour->Position(), creature.Position()) >= chainStunReach * creature.Radius()) continue;
    auto effect = std::make_shared<combat::StunEffect>();
    effect->Duration = knockback.StunDuration;
    effect->SfxID = knockback.SfxID;
    effect->Resource = knockback.Resource;
    neighbour->Stun(std::move(effect));
  }
}

// Death

// Also brings down a creature that died in mid-leap.
void Reactions::BeginFall() {
  engine::Vector2 away;
  if (DeadlyBlowFrom) away = engine::Normalized(creature.LocalPosition() - creature.WorldToLocal(*DeadlyBlowFrom));
  push = PushBy(away * knockDeathSpeed * knockDeathLength, knockDeathLength);
}

void Reactions::Fall() {
  if (push.duration == 0) return;
  creature.Owner().SetPosition(engine::Lerp(push.from, push.to, push.Progress()));
  if (push.Progress() == 1) push = {};
}

void Reactions::Reset() {
  push = {};
  stun = nullptr;
  GotHitVector = {};
  DeadlyBlowFrom.reset();
}

}  // namespace creatures
