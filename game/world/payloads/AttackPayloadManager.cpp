/*
 * Carries out the strikes of attacks. An instant strike hits at once and leaves nothing behind,
 * while the others become payloads that Update moves on until they are over. New payloads wait in
 * a list of their own and join the rest at the start of the next Update.
 */
#include "game/world/payloads/AttackPayloadManager.h"

#include <algorithm>
#include <iterator>

#include "engine/scene/Object.h"
#include "game/combat/ICombatant.h"
#include "game/world/payloads/ChannelledPayload.h"
#include "game/world/payloads/SingleHitProjectilePayload.h"

namespace world {

using combat::Area;
using combat::ICombatant;
using combat::ITargetable;
using combat::Payload;
using combat::Strike;
using engine::Vector2;
using DurationTypes = Payload::DurationTypes;

namespace {

Vector2 GetOrigin(const Strike& strike, const ITargetable* target) {
  ICombatant& sender = *strike.execution->sender;
  const bool isAboveTarget = target && strike.payload->originType == config::ProjectileTargetingEnum::AboveTarget;
  return isAboveTarget ? sender.WorldToLocal(target->Position()) : sender.WorldToLocal(sender.ProjectileStart());
}

// Straight ahead if there is no target, or if it is right at the origin.
Vector2 GetTargetDirection(ICombatant& sender, const ITargetable* target, Vector2 origin) {
  Vector2 direction = target ? sender.WorldToLocal(target->Position()) - origin : Vector2{};
  if (direction == Vector2{}) direction = RoomOf(sender)->DirWorldToLocal(sender.Transform().Forward());
  return engine::Normalized(direction);
}

void HitInstantly(std::shared_ptr<const Strike> strike, Vector2 origin, Vector2 direction) {
  ICombatant& sender = *strike->execution->sender;
  Area::Targets targets = combat::FindTargetsInReach(sender, *strike->execution->attack);
  // Drops targets that became unavailable or are in another room, so that a blow doesn't reach
  // through a wall.
  std::erase_if(targets,
                [&](ITargetable* target) { return !target->IsAvailable() || RoomOf(*target) != RoomOf(sender); });
  const Area::Targets hit = strike->payload->area->GetTargetsInside(targets, origin, direction);
  SpawnedPayload(std::move(strike), origin, direction).Hit(hit);
}

}  // namespace

void AttackPayloadManager::LaunchPayload(std::shared_ptr<const Strike> strike, ITargetable* target,
                                         std::optional<Vector2> blowDirection) {
  const Vector2 origin = GetOrigin(*strike, target);
  const bool isBlow = strike->payload->durationType == DurationTypes::Instant;
  if (!isBlow) return AddPayload(std::move(strike), target, origin, {});

  // Worked out before the strike is moved away, and used only if the caller gave no direction of
  // its own.
  const Vector2 towardsTarget = GetTargetDirection(*strike->execution->sender, target, origin);
  HitInstantly(std::move(strike), origin, blowDirection.value_or(towardsTarget));
}

void AttackPayloadManager::LaunchSpreadingPayload(std::shared_ptr<const Strike> strike, ITargetable& target,
                                                  Vector2 origin, SpreadingChain chain) {
  AddPayload(std::move(strike), &target, origin, std::move(chain));
}

void AttackPayloadManager::AddPayload(std::shared_ptr<const Strike> strike, ITargetable* target, Vector2 origin,
                                      SpreadingChain chain) {
  // Direction and type are read first, because the strike is moved into the payload below.
  const Vector2 direction = GetTargetDirection(*strike->execution->sender, target, origin);
  const DurationTypes type = strike->payload->durationType;
  std::unique_ptr<MovingPayload> payload;
  if (type == DurationTypes::SingleHitProjectile)
    payload =
        std::make_unique<SingleHitProjectilePayload>(std::move(strike), origin, direction, target, std::move(chain));
  else if (type == DurationTypes::Constant)
    payload = std::make_unique<AuraPayload>(std::move(strike), origin, direction, target);
  else
    payload = std::make_unique<ChannelledPayload>(std::move(strike), origin, direction, target);
  newPayloads.push_back(std::move(payload));
}

// A payload launched during the loop goes to newPayloads, so the list being walked doesn't change.
// Those that are over are erased only after the loop, for the same reason.
void AttackPayloadManager::Update() {
  std::ranges::move(newPayloads, std::back_inserter(payloads));
  newPayloads.clear();
  for (const auto& payload : payloads) {
    if (!payload->IsOver()) payload->Update();
  }
  std::erase_if(payloads, [](const auto& payload) { return payload->IsOver(); });
}

// Compares addresses, so only payloads of this very strike end, not those of an equal one. They
// are merely marked here, and the next Update erases them, including those still waiting in
// newPayloads.
void AttackPayloadManager::DestroyPayload(const Strike& strike) {
  for (const Payloads* list : {&newPayloads, &payloads}) {
    for (const auto& payload : *list) {
      if (&payload->Strike() == &strike) payload->End();
    }
  }
}

// Frees the payloads on the spot, so it must not be called from a payload's own Update, while the
// list is being walked.
void AttackPayloadManager::DestroyPayloadsImmediate() {
  newPayloads.clear();
  payloads.clear();
}

}  // namespace world
