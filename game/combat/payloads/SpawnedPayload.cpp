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
  if (!Definition().IsNoDamage) target.TakeDamage(*strike, &Sender(), CalculateGotHitVector(target));

  auto* creature = dynamic_cast<BaseCreature*>(&target);
  const bool hasSurvived = creature && creature->IsAvailable();
  if (!hasSurvived) return;
  ShowSideEffectsOn(*creature);
  ApplySideEffects(*creature);
}

void SpawnedPayload::ApplySideEffects(BaseCreature& target) const {
  // The direction for knockbacks is calculated from the centre of the area. Known inaccuracy: a trapezium expects a
  // position relative to its origin instead, so that it pushes in a slightly different direction than it should.
  const Vector2 fromCentre = PositionOf(target) - area.ActualCentre();
  const Vector2 knockback = engine::Normalized(area.Area().GetKnockbackDirection(fromCentre, area.Direction()));
  for (const auto& effect : Definition().SideEffects) {
    if (!effect->IsSelf) effect->Apply(target, knockback);
  }
}

// Visual effects

void SpawnedPayload::SpawnParticleOn(engine::Object& target, const std::string& particleID) const {
  const auto rotation = engine::Rotation::Look(room->DirLocalToWorld(area.Direction()));
  app::Session<presentation::ParticlesManager>().SpawnParticleOnPayload(target, particleID, rotation);
}

// Each side effect can be visible in two places while it lasts: on the sender, and on each target. Stuns and knockbacks
// are an exception. The creature that suffers them displays them itself.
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
Vector2 SpawnedPayload::CalculateGotHitVector(const world::ITargetable& target) const {
  const auto* attack = dynamic_cast<const PlayerAttack*>(strike->execution->Attack.get());
  if (!attack) return {};
  const Vector2 position = PositionOf(target);
  const Vector2 direction = engine::Normalized(position - origin);
  return direction * (attack->Knockback * GetPushDistance(position, direction));
}

// In the middle of a combo, the next attack must still reach the target. So imagine a circle around the sender that
// shows the reach of the next attack. The target is pushed to the point where it would leave this circle.
float SpawnedPayload::GetPushDistance(Vector2 position, Vector2 direction) const {
  constexpr float usualDistance = 2.2f;
  constexpr float beyondAnyReach = 10;
  const AttackExecution& execution = *strike->execution;
  const bool isComboGoingOn = execution.NextAttack && execution.Animation;
  if (!isComboGoingOn) return usualDistance;

  const float reach = Sender().Attacker().GetReachDistance(*execution.NextAttack);
  float distance = 0;
  for (const Vector2 crossing : foundation::SegmentCircleIntersection(position, position + direction * beyondAnyReach,
                                                                      SenderPositionAfterAttack(), reach)) {
    distance = std::max(distance, engine::Distance(position, crossing));
  }
  const bool isOutOfReachAnyway = distance == 0;
  return isOutOfReachAnyway ? usualDistance : distance;
}

// An attack with a projectile can end with a step in the direction of the shot.
Vector2 SpawnedPayload::SenderPositionAfterAttack() const {
  const creatures::AnimationInfo& clip = *strike->execution->Animation;
  const float step = engine::Distance(clip.ControlPosition(), clip.EndPosition());
  const Vector2 shot = engine::Normalized(area.Position() - origin);  // zero for a blow
  const Vector2 position = Sender().LocalPosition() + shot * step;
  const creatures::DynamicAgent* agent = Sender().Movement().AttachedAgent();
  return agent ? agent->ClampPosition(position) : position;
}

}  // namespace combat
