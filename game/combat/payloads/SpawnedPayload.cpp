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

constexpr float usualPush = 2.2f;  // times the knockback of the attack

SpawnedPayload::SpawnedPayload(std::shared_ptr<const Strike> strike, Vector2 origin, Vector2 direction)
    : strike(std::move(strike)), room(Sender().CurrentRoom()), origin(origin), position(origin), facing(direction) {}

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
  const int limit = Definition().MaxTargetsNumber;
  const bool isLimited = limit > 0;
  if (isLimited && targets.size() > static_cast<size_t>(limit)) targets.resize(static_cast<size_t>(limit));

  for (const auto& effect : Definition().SideEffects) {
    if (effect->IsSelf) effect->Apply(Sender(), {});
  }
  ShowSideEffectsOnSender();

  for (world::ITargetable* target : targets) {
    if (target->IsAvailable()) HitTarget(*target);
  }
  return targets;
}

void SpawnedPayload::HitTarget(world::ITargetable& target) {
  SpawnParticleOn(target.Transform(), Definition().TargetOnHitVisualEffect);
  if (!Definition().IsNoDamage) target.TakeDamage(*strike, &Sender(), CalculatePush(target));

  auto* creature = dynamic_cast<BaseCreature*>(&target);
  const bool hasSurvived = creature && creature->IsAvailable();
  if (!hasSurvived) return;
  ShowSideEffectsOn(*creature);
  ApplySideEffects(*creature);
}

void SpawnedPayload::ApplySideEffects(BaseCreature& target) const {
  const Vector2 knockback = Definition().Area->GetKnockbackDirection(PositionOf(target) - position, facing);
  for (const auto& effect : Definition().SideEffects) {
    if (!effect->IsSelf) effect->Apply(target, knockback);
  }
}

// Visual effects

void SpawnedPayload::SpawnParticleOn(engine::Object& target, const std::string& particleID) const {
  const auto rotation = engine::Rotation::Look(room->DirLocalToWorld(facing));
  app::Session<presentation::ParticlesManager>().PlayHit(target, particleID, rotation);
}

// While a side effect lasts, it can be visible on the sender and on each target, no matter which of them it applies to.
// Stuns and knockbacks are an exception: the creature that suffers them displays them itself.
static bool IsDisplayedHere(const SkillEffect& effect) {
  const bool isStun = dynamic_cast<const StunEffect*>(&effect) != nullptr;
  const bool isKnockback = dynamic_cast<const KnockbackEffect*>(&effect) != nullptr;
  return effect.Resource && !isStun && !isKnockback;
}

void SpawnedPayload::ShowSideEffectsOnSender() const {
  if (!Sender().IsAlive()) return;
  for (const auto& effect : Definition().SideEffects) {
    if (IsDisplayedHere(*effect)) Sender().Effects().Show(effect->Resource->CasterEffects.Hold, effect->Duration);
  }
}

void SpawnedPayload::ShowSideEffectsOn(BaseCreature& target) const {
  for (const auto& effect : Definition().SideEffects) {
    if (IsDisplayedHere(*effect)) target.Effects().Show(effect->Resource->TargetEffects.Hold, effect->Duration);
  }
}

// The push of a basic attack

// Returns how far the target is pushed, and in which direction: away from where the payload was launched. Skills don't
// push in this way; some have a KnockbackEffect instead.
Vector2 SpawnedPayload::CalculatePush(const world::ITargetable& target) const {
  const AttackExecution& execution = *strike->execution;
  const auto* attack = dynamic_cast<const PlayerAttack*>(execution.Attack.get());
  if (!attack) return {};

  const Vector2 targetPosition = PositionOf(target);
  const Vector2 direction = engine::Normalized(targetPosition - origin);
  const float distance = execution.NextAttack ? PushDistanceInCombo(targetPosition, direction) : usualPush;
  return direction * (attack->Knockback * distance);
}

// In the middle of a combo, the target is pushed just as far as the next attack reaches:
//
//   sender ---- target ......> |
//     '------- next reach -----'
float SpawnedPayload::PushDistanceInCombo(Vector2 target, Vector2 direction) const {
  constexpr float beyondAnyReach = 10;
  const float nextReach = strike->execution->NextAttack->Reach();
  const auto crossings =
      foundation::SegmentCircleIntersection(target, target + direction * beyondAnyReach, SenderPosition(), nextReach);
  const bool isOutOfReachAnyway = crossings.Empty();
  if (isOutOfReachAnyway) return usualPush;
  const Vector2 edgeOfReach = crossings[crossings.count - 1];
  return engine::Distance(target, edgeOfReach);
}

// Always on the navmesh, even if the sender is a few centimetres outside, as can happen next to a wall.
Vector2 SpawnedPayload::SenderPosition() const {
  const creatures::DynamicAgent* agent = Sender().Movement().AttachedAgent();
  return agent ? agent->ClampPosition(Sender().LocalPosition()) : Sender().LocalPosition();
}

}  // namespace combat
