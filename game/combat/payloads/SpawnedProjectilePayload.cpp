#include "game/combat/payloads/SpawnedProjectilePayload.h"

#include "engine/core/Time.h"
#include "game/creatures/BaseCreature.h"

namespace combat {

using engine::Vector2;
using world::ITargetable;

SpawnedProjectilePayload::SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> newStrike, Vector2 origin,
                                                   Vector2 launchDirection, ITargetable* target)
    : SpawnedPayload(std::move(newStrike), origin, launchDirection),
      target(target),
      direction(launchDirection),
      body(*strike, room->LocalToWorld(origin)) {
  if (target && !IsHoming()) body.AimAt(*target, engine::Distance(PositionOf(*target), origin));
}

void SpawnedProjectilePayload::Update() {
  if (HasLostTarget()) ForgetTarget();
  if (target && IsHoming()) FollowThroughDoor();
  Step();
}

void SpawnedProjectilePayload::Step() {
  const creatures::BaseCreature* sender = strike->execution->Sender.Get();
  if (!sender || !sender->IsAlive() || !room) return End();

  const float step = Definition().Speed * engine::Time::Delta();
  if (target && IsHoming())
    FollowTarget(step);
  else
    FlyStraight(step);

  if (target) OnApproach();
  if (!target && IsFlightOver()) End();
}

bool SpawnedProjectilePayload::HasLostTarget() const {
  if (!room || !target || !target->IsAvailable()) return true;

  // The payload doesn't follow its target into a room of another type, such as a bonus room.
  const world::Room* targetRoom = target->CurrentRoom();
  if (!targetRoom || targetRoom->Type() != room->Type()) return true;

  const engine::Rect rect = room->RoomRect();
  const float tooFar = 2 * engine::Length(Vector2{rect.width, rect.height});
  return engine::Distance(PositionOf(*target), position) >= tooFar;
}

// All positions are in the frame of a room. When the target has entered another room, this converts them to its frame.
void SpawnedProjectilePayload::FollowThroughDoor() {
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

void SpawnedProjectilePayload::FollowTarget(float step) {
  const Vector2 targetPosition = PositionOf(*target);
  const bool isCarried = Definition().Speed == 0;
  position = isCarried ? targetPosition : engine::MoveTowards(position, targetPosition, step);
  // Only matters if it loses the target. Measured from the origin, because the payload may already be at the target.
  direction = engine::Normalized(targetPosition - origin);
  body.FlyTowards(*target, room->LocalToWorld(position), step);
}

void SpawnedProjectilePayload::FlyStraight(float step) {
  position += direction * step;
  if (!target) flownWithoutTarget += step;
  body.FlyStraight(room->LocalToWorld(position), step);
}

bool SpawnedProjectilePayload::IsFlightOver() const {
  constexpr float farthest = 20;
  // Some payloads are launched right above their target. They have no direction in which they could fly on.
  const bool hasDirection = direction != Vector2{};
  const world::RoomGrid& grid = room->File().Grid;
  return flownWithoutTarget >= farthest || !hasDirection || grid.IsWall(grid.CellAt(position));
}

}  // namespace combat
