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

SpawnedProjectilePayload::SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, const PlacedArea& area,
                                                   ITargetable* target, SpreadingChain chain)
    : SpawnedPayload(std::move(strike), area), target(target), direction(area.Direction()), chain(std::move(chain)) {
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

  if (IsTargetGone()) FlyOn();
  Move();
  if (body) MoveBody();
  if (state == State::HasTarget) CheckTarget();
  if (state == State::FlyingOn && IsFlightOver()) End();
}

// Flight

// A target that leaves for a room of another type, such as a bonus room, isn't followed.
bool SpawnedProjectilePayload::IsTargetGone() const {
  if (!target || !target->IsAvailable()) return true;
  const world::Room* targetRoom = target->CurrentRoom();
  return !targetRoom || targetRoom->Type() != room->Type();
}

void SpawnedProjectilePayload::FlyOn() {
  if (state != State::HasTarget) return;
  state = State::FlyingOn;
  flyingOnFrom = area.Position();
}

bool SpawnedProjectilePayload::IsHoming() const {
  return state == State::HasTarget && Definition().MovementType == PayloadMovementType::FollowTarget;
}

// Positions are in the frame of a room. When the target has entered another room, they are converted to its frame.
void SpawnedProjectilePayload::FollowThroughDoor() {
  const bool isTargetInOtherRoom = room && !IsTargetGone() && target->CurrentRoom() != room;
  if (!IsHoming() || !isTargetInOtherRoom) return;

  const world::Room& last = *room;
  const world::Room& next = *target->CurrentRoom();
  const auto convertDirection = [&](Vector2 vector) { return next.DirWorldToLocal(last.DirLocalToWorld(vector)); };
  const auto convertPosition = [&](Vector2 position) { return next.WorldToLocal(last.LocalToWorld(position)); };
  direction = convertDirection(direction);
  origin = convertPosition(origin);
  area.Place(convertPosition(area.Position()), convertDirection(area.Direction()));
  room = target->CurrentRoom();
}

void SpawnedProjectilePayload::Move() {
  const float step = Definition().Speed * engine::Time::Delta();
  if (!IsHoming()) {
    area.SetPosition(area.Position() + direction * step);
    return;
  }
  const Vector2 targetPosition = PositionOf(*target);
  direction = engine::Normalized(targetPosition - origin);
  const bool sticksToTarget = step <= 0;
  area.SetPosition(sticksToTarget ? targetPosition : engine::MoveTowards(area.Position(), targetPosition, step));
}

void SpawnedProjectilePayload::CheckTarget() {
  constexpr float homingTolerance = 0.03f;
  constexpr float straightTolerance = 0.3f;
  if (IsHoming()) {
    const bool hasArrived = engine::Distance(PositionOf(*target), area.Position()) <= homingTolerance;
    if (hasArrived) OnTargetReached();
  } else if (HasPassedTarget()) {
    const bool hasHit = engine::Distance(PositionOf(*target), ClosestPointToTarget()) <= straightTolerance;
    if (hasHit) OnTargetReached();
    FlyOn();
  }

  // A target that gets too far away isn't followed any longer.
  const engine::Rect rect = room->RoomRect();
  const float tooFar = 2 * engine::Length(Vector2{rect.width, rect.height});
  if (!target || engine::Distance(PositionOf(*target), area.Position()) >= tooFar) FlyOn();
}

bool SpawnedProjectilePayload::HasPassedTarget() const {
  const Vector2 toTarget = PositionOf(*target) - area.Position();
  const bool isTargetAhead = engine::Dot(toTarget, direction) > 0;
  return !isTargetAhead;
}

// The point of a straight flight that is closest to the target.
Vector2 SpawnedProjectilePayload::ClosestPointToTarget() const {
  const float distance = engine::Dot(PositionOf(*target) - origin, direction);
  return origin + direction * distance;
}

bool SpawnedProjectilePayload::IsFlightOver() const {
  constexpr float farthest = 20;
  const bool fellFromAbove = direction == Vector2{};  // it can't fly on, because it has no direction
  const bool hasFlownFarEnough = engine::Distance(area.Position(), flyingOnFrom) >= farthest;
  const world::RoomGrid& grid = room->File().Grid;
  return fellFromAbove || hasFlownFarEnough || grid.IsWall(grid.CellAt(area.Position()));
}

void SingleHitProjectilePayload::OnTargetReached() {
  ITargetable* target = Target();
  const bool fliesPast = PassesAboveOrBelow();

  Area::Targets nearby;
  Sender().GetPossibleTargets(nearby, foundation::To2(room->LocalToWorld(area.Position())), area.Area().Reach());
  std::erase(nearby, target);
  Area::Targets targets = area.GetTargetsInside(nearby);
  targets.insert(targets.begin(), target);
  Hit(std::move(targets));

  if (fliesPast) {
    FlyOn();
  } else {
    End();
  }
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
  Vector3 next = room->LocalToWorld(area.Position());
  next.y = BodyHeight(last.y);
  object.SetPosition(next);
  if (next != last) object.SetRotation(engine::Rotation::Look(next - last));
}

float SpawnedProjectilePayload::BodyHeight(float lastHeight) const {
  if (Definition().MovementType == PayloadMovementType::StraightForward) return StraightFlightHeight(area.Position());
  if (!IsHoming()) return lastHeight;
  return engine::MoveTowards(lastHeight, AimHeight(), Definition().Speed * engine::Time::Delta());
}

float SpawnedProjectilePayload::StraightFlightHeight(Vector2 position) const {
  return launchHeight + slope * engine::Distance(position, origin);
}

float SpawnedProjectilePayload::AimHeight() const {
  constexpr float shareOfHeight = 0.75f;
  return target->Position().y + shareOfHeight * target->Height();
}

// Height doesn't matter for hits. So a straight shot can hit its target although the visible projectile passes above or
// below it. In this case, the projectile shouldn't disappear at the target.
bool SpawnedProjectilePayload::PassesAboveOrBelow() const {
  constexpr float tolerance = 0.35f;
  if (!body || IsHoming()) return false;
  return std::abs(StraightFlightHeight(ClosestPointToTarget()) - AimHeight()) > tolerance;
}

// Hits

Area::Targets SpawnedProjectilePayload::Hit(Area::Targets targets) {
  if (Definition().IsUniqueTargeting) {
    std::erase_if(targets, [&](ITargetable* candidate) { return WasHitBefore(*candidate); });
    alreadyHit.insert(alreadyHit.end(), targets.begin(), targets.end());
  }
  chain.Spread(strike, targets, *room);
  return SpawnedPayload::Hit(std::move(targets));
}

// By this payload, or by another link of its chain. The chain has counted the target of this payload as touched since
// the launch, but that doesn't mean that it was hit before.
bool SpawnedProjectilePayload::WasHitBefore(ITargetable& candidate) const {
  if (std::ranges::find(alreadyHit, &candidate) != alreadyHit.end()) return true;
  const bool isOwnTarget = target == &candidate;
  return !isOwnTarget && chain.HasTouched(candidate);
}

}  // namespace combat
