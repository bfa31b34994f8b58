#include "game/world/payloads/MovingPayload.h"

#include "engine/core/Time.h"
#include "game/combat/ICombatant.h"

namespace world {

using combat::ICombatant;
using combat::ITargetable;
using engine::Vector2;

MovingPayload::MovingPayload(std::shared_ptr<const combat::Strike> newStrike, Vector2 origin, Vector2 launchDirection,
                             ITargetable* target)
    : SpawnedPayload(std::move(newStrike), origin, launchDirection),
      target(target),
      direction(launchDirection),
      body(*strike, room->LocalToWorld(origin)) {
  if (target && !IsHoming()) body.AimAt(*target, engine::Distance(PositionOf(*target), origin));
}

void MovingPayload::Update() {
  if (target && IsTargetLost()) ForgetTarget();
  const bool mustEnterNextRoom = target && IsHoming() && RoomOf(*target) != room.Get();
  if (mustEnterNextRoom) EnterRoom(*RoomOf(*target));
  Step();
}

bool MovingPayload::IsTargetLost() const {
  if (!room || !target->IsAvailable()) return true;

  // Targets can escape into a room of another type, such as a bonus room.
  const Room* targetRoom = RoomOf(*target);
  if (!targetRoom || targetRoom->Type() != room->Type()) return true;

  const engine::Rect rect = room->RoomRect();
  const float tooFar = 2 * engine::Length(Vector2{rect.width, rect.height});
  return engine::Distance(PositionOf(*target), position) >= tooFar;
}

void MovingPayload::Step() {
  const ICombatant* sender = strike->execution->sender.Get();
  if (!sender || !sender->IsAvailable() || !room) return End();

  const float distance = Definition().speed * engine::Time::Delta();
  if (target && IsHoming())
    FollowTarget(distance);
  else
    FlyStraight(distance);
  if (!target) flownWithoutTarget += distance;

  if (target) HitOrForgetTarget();
  if (!target && IsFlightOver()) End();
}

void MovingPayload::FollowTarget(float distance) {
  const Vector2 targetPosition = PositionOf(*target);
  const bool sticksToTarget = Definition().speed == 0;  // such as the area around a whirling hero
  position = sticksToTarget ? targetPosition : engine::MoveTowards(position, targetPosition, distance);
  body.FlyTowards(*target, room->LocalToWorld(position), distance);

  // If it loses its target, it flies on in this direction. It may already be at the target, so the direction is
  // measured from the origin.
  direction = engine::Normalized(targetPosition - origin);
}

void MovingPayload::FlyStraight(float distance) {
  position += direction * distance;
  body.FlyStraight(room->LocalToWorld(position), distance);
}

// Only for a payload without a target.
bool MovingPayload::IsFlightOver() const {
  constexpr float farthest = 20;
  if (flownWithoutTarget >= farthest) return true;

  // The payload was launched right above its target, so it has no direction in which it could fly on.
  if (direction == Vector2{}) return true;

  const RoomGrid& grid = room->File().Grid;
  return grid.IsWall(grid.CellAt(position));
}

}  // namespace world
