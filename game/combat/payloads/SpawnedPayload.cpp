#include "game/combat/payloads/SpawnedPayload.h"

#include <algorithm>

#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/SkillEffect.h"
#include "game/config/AttackDefinitions.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/navigation/DynamicAgent.h"
#include "game/foundation/geometry/Ground.h"
#include "game/foundation/geometry/Intersections.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/MusicManager.h"

namespace combat {

using creatures::BaseCreature;
using engine::Vector2;

namespace {

constexpr float defaultPush = 2.2f;

// The affected creature displays these effects itself.
bool IsShownByTarget(const SkillEffect& effect) {
  return dynamic_cast<const StunEffect*>(&effect) || dynamic_cast<const KnockbackEffect*>(&effect);
}

}  // namespace

SpawnedPayload::SpawnedPayload(std::shared_ptr<const Strike> strike, const PlacedArea& area)
    : strike(std::move(strike)), room(Sender().CurrentRoom()), origin(area.Position()), area(area) {}

BaseCreature& SpawnedPayload::Sender() const {
  return *strike->execution->Sender;
}

Vector2 SpawnedPayload::PositionOf(const world::ITargetable& target) const {
  return room->WorldToLocal(target.Position());
}

// Hits

Area::Targets SpawnedPayload::Hit(Area::Targets targets) {
  SpawnParticleOn(Sender().Owner(), Definition().CasterOnHitVisualEffect);
  if (const auto* skill = dynamic_cast<const PlayerSkill*>(strike->execution->Attack.get()))
    presentation::MusicManager::PlaySkillHit(skill->SfxID);

  std::erase(targets, nullptr);
  const auto limit = static_cast<size_t>(std::max(Definition().MaxTargetsNumber, 0));
  if (limit > 0 && targets.size() > limit) targets.resize(limit);

  for (const auto& effect : Definition().SideEffects) {
    if (effect->IsSelf) effect->Apply(Sender(), {});
  }
  ShowEffectsOnSender();
  for (world::ITargetable* target : targets) {
    if (target->IsAvailable()) HitTarget(*target);
  }
  return targets;
}

void SpawnedPayload::HitTarget(world::ITargetable& target) {
  SpawnParticleOn(target.Transform(), Definition().TargetOnHitVisualEffect);
  if (!Definition().IsNoDamage) target.TakeDamage(*strike, &Sender(), CalculateGotHitVector(target));
  auto* creature = dynamic_cast<BaseCreature*>(&target);
  if (creature && creature->IsAvailable()) ApplyEffects(*creature);
}

void SpawnedPayload::ApplyEffects(BaseCreature& target) const {
  ShowEffectsOn(target);
  // GetKnockbackDirection expects the position relative to the shape's origin, not its centre. This only makes a
  // difference for a trapezium.
  const Vector2 fromCentre = PositionOf(target) - area.ActualCentre();
  const Vector2 push = engine::Normalized(area.Area().GetKnockbackDirection(fromCentre, area.Direction()));
  for (const auto& effect : Definition().SideEffects) {
    if (!effect->IsSelf) effect->Apply(target, push);
  }
}

// Visual effects

void SpawnedPayload::SpawnParticleOn(engine::Object& target, const std::string& particleID) const {
  const auto rotation = engine::Rotation::Look(room->DirLocalToWorld(area.Direction()));
  app::Session<presentation::ParticlesManager>().SpawnParticleOnPayload(target, particleID, rotation);
}

void SpawnedPayload::ShowEffectsOnSender() const {
  if (!Sender().IsAlive()) return;
  for (const auto& effect : Definition().SideEffects) {
    if (effect->Resource && !IsShownByTarget(*effect))
      Sender().Effects().Show(effect->Resource->CasterEffects.Hold, effect->Duration);
  }
}

void SpawnedPayload::ShowEffectsOn(BaseCreature& target) const {
  for (const auto& effect : Definition().SideEffects) {
    if (effect->Resource && !IsShownByTarget(*effect))
      target.Effects().Show(effect->Resource->TargetEffects.Hold, effect->Duration);
  }
}

// Knockback of basic attacks

Vector2 SpawnedPayload::CalculateGotHitVector(const world::ITargetable& target) const {
  const auto* attack = dynamic_cast<const PlayerAttack*>(strike->execution->Attack.get());
  if (!attack) return {};
  const Vector2 position = PositionOf(target);
  const Vector2 direction = engine::Normalized(position - origin);
  return direction * (attack->Knockback * GetPushInCombo(position, direction));
}

// In a combo, the target is pushed no farther than the next attack will reach from the attacker's new position.
float SpawnedPayload::GetPushInCombo(Vector2 position, Vector2 direction) const {
  constexpr float farthest = 10;
  const AttackExecution& execution = *strike->execution;
  if (!execution.NextAttack || !execution.Animation) return defaultPush;

  const creatures::AnimationInfo& clip = *execution.Animation;
  const float step = engine::Distance(clip.ControlPosition(), clip.EndPosition());
  Vector2 attackerPosition = Sender().LocalPosition() + engine::Normalized(area.Position() - origin) * step;
  if (const auto* agent = Sender().Movement().AttachedAgent())
    attackerPosition = agent->ClampPosition(attackerPosition);

  const float reach = Sender().Attacker().GetReachDistance(*execution.NextAttack);
  float push = 0;
  for (const Vector2 point :
       foundation::SegmentCircleIntersection(position, position + direction * farthest, attackerPosition, reach)) {
    push = std::max(push, engine::Distance(position, point));
  }
  return push > 0 ? push : defaultPush;
}

}  // namespace combat
