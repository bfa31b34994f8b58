#include "game/combat/payloads/SpawnedProjectilePayload.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/BaseCreature.h"
#include "game/foundation/geometry/Ground.h"
#include "game/presentation/effects/ParticlesControl.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace combat {

using creatures::BaseCreature;
using engine::Vector2;
using engine::Vector3;
using world::ITargetable;

SpawnedProjectilePayload::SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, Vector2 origin,
                                                   Vector2 launchDirection, ITargetable* target, SpreadingChain chain)
    : SpawnedPayload(std::move(strike), origin, launchDirection),
      target(target),
      direction(launchDirection),
      chain(std::move(chain)) {
  if (Definition().MovementType == PayloadMovementType::StraightForward) state = State::Straight;
  ShowBody();
}

SpawnedProjectilePayload::~SpawnedProjectilePayload() {
  if (body) body->Stop();
}

void SpawnedProjectilePayload::Update() {
  FollowThroughDoor();
  Step();
}

void SpawnedProjectilePayload::Step() {
  const BaseCreature* sender = strike->execution->Sender.Get();
  if (!sender || !sender->IsAlive() || !room) return End();

  const bool hasTarget = state == State::Homing || state == State::Straight;
  if (hasTarget && HasLostTarget()) FlyOn();
  Move();
  if (body) MoveBody();
  if (HasReachedTarget()) OnTargetReached();
  if (state == State::FlyingOn && IsFlightOver()) End();
}

// Positions are in the frame of a room. When the target has entered another room, they are converted to its frame.
void SpawnedProjectilePayload::FollowThroughDoor() {
  if (state != State::Homing || !room || HasLostTarget()) return;
  const world::Room& last = *room;
  const world::Room& next = *target->CurrentRoom();
  if (&next == &last) return;

  const auto convertDirection = [&](Vector2 vector) { return next.DirWorldToLocal(last.DirLocalToWorld(vector)); };
  const auto convertPosition = [&](Vector2 point) { return next.WorldToLocal(last.LocalToWorld(point)); };
  direction = convertDirection(direction);
  facing = convertDirection(facing);
  origin = convertPosition(origin);
  position = convertPosition(position);
  room = target->CurrentRoom();
}

bool SpawnedProjectilePayload::HasLostTarget() const {
  if (!target || !target->IsAvailable()) return true;

  // The payload doesn't follow its target into a room of another type, such as a bonus room.
  const world::Room* targetRoom = target->CurrentRoom();
  if (!targetRoom || targetRoom->Type() != room->Type()) return true;

  const engine::Rect rect = room->RoomRect();
  const float tooFar = 2 * engine::Length(Vector2{rect.width, rect.height});
  return engine::Distance(PositionOf(*target), position) >= tooFar;
}

void SpawnedProjectilePayload::Move() {
  const float step = Definition().Speed * engine::Time::Delta();
  if (state != State::Homing) {
    position += direction * step;
    return;
  }
  const Vector2 targetPosition = PositionOf(*target);
  const bool sticksToTarget = Definition().Speed == 0;
  position = sticksToTarget ? targetPosition : engine::MoveTowards(position, targetPosition, step);
  // The payload will keep this direction if it loses the target. It is measured from the origin, because the payload
  // itself may already be at the target.
  direction = engine::Normalized(targetPosition - origin);
}

bool SpawnedProjectilePayload::HasReachedTarget() const {
  if (state != State::Homing && state != State::Straight) return false;
  const Vector2 toTarget = PositionOf(*target) - position;
  constexpr float tolerance = 0.03f;
  if (state == State::Homing) return engine::Length(toTarget) <= tolerance;
  const bool isTargetAhead = engine::Dot(toTarget, direction) > 0;
  return !isTargetAhead;  // a straight flight may pass the target at any distance
}

void SpawnedProjectilePayload::FlyOn() {
  state = State::FlyingOn;
  flyingOnFrom = position;
}

bool SpawnedProjectilePayload::IsFlightOver() const {
  constexpr float farthest = 20;
  const bool hasFlownFarEnough = engine::Distance(position, flyingOnFrom) >= farthest;
  // Some payloads are launched right above their target. They have no direction in which they could fly on.
  const bool hasDirection = direction != Vector2{};
  const world::RoomGrid& grid = room->File().Grid;
  return hasFlownFarEnough || !hasDirection || grid.IsWall(grid.CellAt(position));
}

// Hits

void SingleHitProjectilePayload::OnTargetReached() {
  ITargetable* target = Target();
  constexpr float tolerance = 0.3f;
  const bool misses = engine::Distance(ClosestPointToTarget(), PositionOf(*target)) > tolerance;
  if (misses) return FlyOn();

  // Height doesn't matter for hits. So a straight shot can hit its target although the visible projectile passes above
  // or below it. Then the projectile shouldn't disappear here. It flies on, but doesn't hit anyone else.
  const bool fliesOn = PassesAboveOrBelowTarget();

  // It hits its target first, and then everyone else in its area.
  Area::Targets others;
  Sender().AddTargetsNear(others, foundation::To2(room->LocalToWorld(position)), Definition().Area->Reach());
  std::erase(others, target);
  Area::Targets targets = Definition().Area->GetTargetsInside(others, position, facing);
  targets.insert(targets.begin(), target);
  Hit(std::move(targets));

  if (fliesOn)
    FlyOn();
  else
    End();
}

Vector2 SpawnedProjectilePayload::ClosestPointToTarget() const {
  const float distance = engine::Dot(PositionOf(*target) - origin, direction);
  return origin + direction * distance;
}

Area::Targets SpawnedProjectilePayload::Hit(Area::Targets targets) {
  if (Definition().IsUniqueTargeting) {
    std::erase_if(targets, [&](ITargetable* candidate) {
      const bool wasHit = std::ranges::find(alreadyHit, candidate) != alreadyHit.end();
      // The links of a chain spare each other's targets.
      const bool belongsToOtherLink = candidate != target && chain.IsClaimed(*candidate);
      return wasHit || belongsToOtherLink;
    });
    alreadyHit.insert(alreadyHit.end(), targets.begin(), targets.end());
  }
  chain.Spread(strike, targets, *room);
  return SpawnedPayload::Hit(std::move(targets));
}

// The visible projectile

void SpawnedProjectilePayload::ShowBody() {
  constexpr float heightAboveGround = 1;
  const engine::Object* holder = Sender().ProjectileHolder();
  const float ground = Sender().LocalToWorld(Sender().LocalPosition()).y;
  launchHeight = holder ? holder->Position().y : ground + heightAboveGround;
  if (target) {
    const float distance = engine::Distance(PositionOf(*target), origin);
    slope = distance > 0 ? (AimHeight() - launchHeight) / distance : 0;
  }

  Vector3 start = room->LocalToWorld(origin);
  start.y = launchHeight;
  const std::string& replacement = strike->execution->ProjectileVisualEffect;
  body = app::Session<presentation::ParticlesManager>().SpawnProjectile(
      replacement.empty() ? Definition().ProjectileVisualEffect : replacement, start);
}

void SpawnedProjectilePayload::MoveBody() {
  engine::Object& object = body->Owner();
  const Vector3 last = object.Position();
  Vector3 next = room->LocalToWorld(position);
  next.y = BodyHeight(last.y);
  object.SetPosition(next);
  if (next != last) object.SetRotation(engine::Rotation::Look(next - last));
}

float SpawnedProjectilePayload::BodyHeight(float lastHeight) const {
  const bool fliesStraight = Definition().MovementType == PayloadMovementType::StraightForward;  // also after a miss
  if (fliesStraight) return StraightFlightHeight(position);
  if (state == State::FlyingOn) return lastHeight;
  return engine::MoveTowards(lastHeight, AimHeight(), Definition().Speed * engine::Time::Delta());
}

float SpawnedProjectilePayload::StraightFlightHeight(Vector2 point) const {
  return launchHeight + slope * engine::Distance(point, origin);
}

float SpawnedProjectilePayload::AimHeight() const {
  constexpr float shareOfHeight = 0.75f;
  return target->Position().y + shareOfHeight * target->Height();
}

bool SpawnedProjectilePayload::PassesAboveOrBelowTarget() const {
  constexpr float tolerance = 0.35f;
  if (!body || state == State::Homing) return false;
  return std::abs(StraightFlightHeight(ClosestPointToTarget()) - AimHeight()) > tolerance;
}

}  // namespace combat
