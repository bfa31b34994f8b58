#include "game/world/payloads/SingleHitProjectilePayload.h"

#include "game/combat/ICombatant.h"
#include "game/foundation/geometry/Ground.h"

namespace world {

using combat::Area;
using combat::ITargetable;
using engine::Vector2;

SingleHitProjectilePayload::SingleHitProjectilePayload(std::shared_ptr<const combat::Strike> strike, Vector2 origin,
                                                       Vector2 direction, ITargetable* target, SpreadingChain chain)
    : MovingPayload(std::move(strike), origin, direction, target), chain(std::move(chain)) {}

void SingleHitProjectilePayload::HitOrForgetTarget() {
  if (IsHoming())
    HitOnArrival();
  else
    HitOrMissInPassing();
}

void SingleHitProjectilePayload::HitOnArrival() {
  constexpr float tolerance = 0.03f;
  const bool hasArrived = engine::Distance(position, PositionOf(*Target())) <= tolerance;
  if (!hasArrived) return;
  HitTargetAndOthers();
  End();
}

// The target may have moved since the launch. So this waits until the payload has flown past it, and then checks how
// close to the target it came.
void SingleHitProjectilePayload::HitOrMissInPassing() {
  const Vector2 targetPosition = PositionOf(*Target());
  const bool isTargetAhead = engine::Dot(targetPosition - position, FlightDirection()) > 0;
  if (isTargetAhead) return;

  constexpr float tolerance = 0.3f;
  const Vector2 closest = origin + FlightDirection() * engine::Dot(targetPosition - origin, FlightDirection());
  const bool isMiss = engine::Distance(closest, targetPosition) > tolerance;
  if (isMiss) return ForgetTarget();

  // It hits at any height, but players see if it passes above or below the target. It would look odd if it disappeared
  // there. So it flies on without a target, and can't hit anyone else.
  const bool passesAboveOrBelow = Body().IsAboveOrBelow(*Target());
  HitTargetAndOthers();
  if (passesAboveOrBelow)
    ForgetTarget();
  else
    End();
}

void SingleHitProjectilePayload::HitTargetAndOthers() {
  Area::Targets others;
  Sender().AddTargetsNear(others, foundation::To2(room->LocalToWorld(position)), Definition().area->Reach());
  std::erase_if(others, [&](ITargetable* other) {
    // Another link of the chain has hit this enemy, or is on its way there.
    const bool isLeftToOtherLink = Definition().isUniqueTargeting && chain.IsClaimed(*other);
    return other == Target() || isLeftToOtherLink;
  });

  Area::Targets targets = Definition().area->GetTargetsInside(others, position, facing);
  targets.insert(targets.begin(), Target());
  chain.Spread(strike, targets, *room);
  Hit(std::move(targets));
}

}  // namespace world
