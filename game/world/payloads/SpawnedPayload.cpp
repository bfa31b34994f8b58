#include "game/world/payloads/SpawnedPayload.h"

#include <algorithm>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/ICombatant.h"
#include "game/combat/Push.h"
#include "game/combat/SkillEffect.h"
#include "game/config/AttackDefinitions.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/GameSounds.h"

namespace world {

using combat::Area;
using combat::ICombatant;
using combat::ITargetable;
using combat::KnockbackEffect;
using combat::SkillEffect;
using combat::Strike;
using combat::StunEffect;
using engine::Vector2;

SpawnedPayload::SpawnedPayload(std::shared_ptr<const Strike> strike, Vector2 origin, Vector2 direction)
    : strike(std::move(strike)), room(RoomOf(Sender())), origin(origin), position(origin), facing(direction) {}

ICombatant& SpawnedPayload::Sender() const {
  return *strike->execution->sender;
}

Vector2 SpawnedPayload::PositionOf(const ITargetable& target) const {
  return room->WorldToLocal(target.Position());
}

// Converts positions and directions from the frame of one room to that of the next.
void SpawnedPayload::EnterRoom(Room& next) {
  facing = next.DirWorldToLocal(room->DirLocalToWorld(facing));
  origin = next.WorldToLocal(room->LocalToWorld(origin));
  position = next.WorldToLocal(room->LocalToWorld(position));
  room = next;
}

// Hits

Area::Targets SpawnedPayload::Hit(Area::Targets targets) {
  const int limit = Definition().maxTargetsNumber;
  const bool isLimited = limit > 0;
  if (isLimited && targets.size() > static_cast<size_t>(limit)) targets.resize(static_cast<size_t>(limit));

  ShowHitOn(Sender().Transform(), Definition().casterOnHitVisualEffect);
  presentation::GameSounds::PlaySkillHit(strike->execution->attack->sfxID);

  ApplyEffectsToSender();
  for (ITargetable* target : targets) {
    if (target->IsAvailable()) HitTarget(*target);
  }
  return targets;
}

void SpawnedPayload::HitTarget(ITargetable& target) {
  auto* creature = dynamic_cast<ICombatant*>(&target);
  const bool wasAboutToStrike = creature && creature->IsAnnouncingHeavyBlow();

  ShowHitOn(target.Transform(), Definition().targetOnHitVisualEffect);
  if (!Definition().isNoDamage)
    target.TakeDamage(*strike, &Sender(), PushOf(*strike, origin, position, PositionOf(target)));
  const bool hasSurvived = creature && creature->IsAvailable();
  if (hasSurvived) ApplyEffectsTo(*creature);

  // Players are praised for what their skills stop. A hero can also kill the attacker without them.
  const bool isStopped = wasAboutToStrike && !creature->IsAnnouncingHeavyBlow();
  if (isStopped && strike->execution->attack->IsSkill()) app::App::Game().onHeavyBlowStopped.Raise(*creature);
}

void SpawnedPayload::ShowHitOn(engine::Object& object, const std::string& visualEffect) const {
  const auto rotation = engine::Rotation::Look(room->DirLocalToWorld(facing));
  app::Session<presentation::ParticlesManager>().PlayHit(object, visualEffect, rotation);
}

// Side effects
//
// A side effect changes either the sender (`isSelf`) or the targets. But its resource can name particles for both of
// them, which last as long as the effect. So both functions below go through all effects.

// Stuns and knockbacks are left out: their particles come from the creature that is stunned.
static bool HasParticles(const SkillEffect& effect) {
  const bool isStun = dynamic_cast<const StunEffect*>(&effect) != nullptr;
  const bool isKnockback = dynamic_cast<const KnockbackEffect*>(&effect) != nullptr;
  return effect.visuals && !isStun && !isKnockback;
}

void SpawnedPayload::ApplyEffectsToSender() const {
  for (const auto& effect : Definition().sideEffects) {
    if (effect->isSelf) effect->Apply(Sender(), {});
    if (HasParticles(*effect) && Sender().IsAvailable())
      Sender().ShowEffect(effect->visuals->casterEffects.hold, effect->duration);
  }
}

void SpawnedPayload::ApplyEffectsTo(ICombatant& target) const {
  const Vector2 knockback = Definition().area->GetKnockbackDirection(PositionOf(target) - position, facing);
  for (const auto& effect : Definition().sideEffects) {
    if (!effect->isSelf) effect->Apply(target, knockback);
    if (HasParticles(*effect)) target.ShowEffect(effect->visuals->targetEffects.hold, effect->duration);
  }
}

}  // namespace world
