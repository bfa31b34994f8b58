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
  const int limit = Definition().MaxTargetsNumber;
  const bool isLimited = limit > 0;
  if (isLimited && targets.size() > static_cast<size_t>(limit)) targets.resize(static_cast<size_t>(limit));

  ShowHitOn(Sender().Owner(), Definition().CasterOnHitVisualEffect);
  if (const auto* skill = dynamic_cast<const PlayerSkill*>(strike->execution->Attack.get()))
    presentation::MusicManager::PlaySkillHit(skill->SfxID);

  ApplyEffectsToSender();
  for (world::ITargetable* target : targets) {
    if (target->IsAvailable()) HitTarget(*target);
  }
  return targets;
}

void SpawnedPayload::HitTarget(world::ITargetable& target) {
  ShowHitOn(target.Transform(), Definition().TargetOnHitVisualEffect);
  if (!Definition().IsNoDamage) target.TakeDamage(*strike, &Sender(), CalculatePush(target));

  auto* creature = dynamic_cast<BaseCreature*>(&target);
  const bool hasSurvived = creature && creature->IsAvailable();
  if (hasSurvived) ApplyEffectsTo(*creature);
}

void SpawnedPayload::ShowHitOn(engine::Object& object, const std::string& visualEffect) const {
  const auto rotation = engine::Rotation::Look(room->DirLocalToWorld(facing));
  app::Session<presentation::ParticlesManager>().PlayHit(object, visualEffect, rotation);
}

// Side effects
//
// Each of them applies either to the sender (IsSelf) or to the targets. But while it lasts, it can be visible on both.

// A creature that is stunned or knocked back shows this itself.
static bool IsShownHere(const SkillEffect& effect) {
  const bool isStun = dynamic_cast<const StunEffect*>(&effect) != nullptr;
  const bool isKnockback = dynamic_cast<const KnockbackEffect*>(&effect) != nullptr;
  return effect.Resource && !isStun && !isKnockback;
}

void SpawnedPayload::ApplyEffectsToSender() const {
  for (const auto& effect : Definition().SideEffects) {
    if (effect->IsSelf) effect->Apply(Sender(), {});
    if (IsShownHere(*effect) && Sender().IsAlive())
      Sender().Effects().Show(effect->Resource->CasterEffects.Hold, effect->Duration);
  }
}

void SpawnedPayload::ApplyEffectsTo(BaseCreature& target) const {
  const Vector2 knockback = Definition().Area->GetKnockbackDirection(PositionOf(target) - position, facing);
  for (const auto& effect : Definition().SideEffects) {
    if (!effect->IsSelf) effect->Apply(target, knockback);
    if (IsShownHere(*effect)) target.Effects().Show(effect->Resource->TargetEffects.Hold, effect->Duration);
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
  return direction * (attack->Knockback * FullPush(targetPosition, direction));
}

// Returns the length of a push with a knockback of 1. In the middle of a combo, it ends where the next attack still
// reaches the target:
//
//   sender ---- target ......> |
//     '------- next reach -----'
float SpawnedPayload::FullPush(Vector2 target, Vector2 direction) const {
  constexpr float usualPush = 2.2f, beyondAnyReach = 10;
  const auto& next = strike->execution->NextAttack;
  if (!next) return usualPush;

  const auto crossings =
      foundation::SegmentCircleIntersection(target, target + direction * beyondAnyReach, SenderPositionAfterAttack(),
                                            Sender().Attacker().ReachWithLunge(*next));
  const bool isOutOfReachAnyway = crossings.Empty();
  if (isOutOfReachAnyway) return usualPush;
  const Vector2 edgeOfReach = crossings[crossings.count - 1];
  return engine::Distance(target, edgeOfReach);
}

Vector2 SpawnedPayload::SenderPositionAfterAttack() const {
  Vector2 sender = Sender().LocalPosition();
  // After a shot, some animations take a step in its direction. After a blow, the sender stays where they are.
  if (const creatures::AnimationInfo* clip = strike->execution->Animation) {
    const Vector2 flight = position - origin;  // zero for a blow
    sender += engine::Normalized(flight) * engine::Distance(clip->TravelUntilStrike(), clip->TotalTravel());
  }
  // Next to a wall, the sender can be a few centimetres outside the navmesh. The reach counts from its edge.
  const creatures::DynamicAgent* agent = Sender().Movement().AttachedAgent();
  return agent ? agent->ClampPosition(sender) : sender;
}

}  // namespace combat
