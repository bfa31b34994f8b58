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
  if (target && IsTargetLost()) ForgetTarget();
  const bool mustEnterNextRoom = target && IsHoming() && target->CurrentRoom() != room.Get();
  if (mustEnterNextRoom) EnterRoom(*target->CurrentRoom());
  Step();
}

bool SpawnedProjectilePayload::IsTargetLost() const {
  if (!room || !target->IsAvailable()) return true;

  // Targets can escape into a room of another type, such as a bonus room.
  const world::Room* targetRoom = target->CurrentRoom();
  if (!targetRoom || targetRoom->Type() != room->Type()) return true;

  const engine::Rect rect = room->RoomRect();
  const float tooFar = 2 * engine::Length(Vector2{rect.width, rect.height});
  return engine::Distance(PositionOf(*target), position) >= tooFar;
}

void SpawnedProjectilePayload::Step() {
  const creatures::BaseCreature* sender = strike->execution->Sender.Get();
  if (!sender || !sender->IsAlive() || !room) return End();

  const float step = Definition().Speed * engine::Time::Delta();
  if (target) {
    if (IsHoming())
      FollowTarget(step);
    else
      FlyStraight(step);
    OnApproach();
  } else {
    FlyStraight(step);
    flownWithoutTarget += step;
  }
  // There was no target, or the payload has just missed it.
  if (!target && IsFlightOver()) End();
}

void SpawnedProjectilePayload::FollowTarget(float step) {
  const Vector2 targetPosition = PositionOf(*target);
  const bool isCarried = Definition().Speed == 0;  // then it doesn't fly, but is always exactly at its target
  position = isCarried ? targetPosition : engine::MoveTowards(position, targetPosition, step);
  body.FlyTowards(*target, room->LocalToWorld(position), step);

  // If it loses its target, it flies on in this direction. It may already be at the target, so the direction is
  // measured from the origin.
  direction = engine::Normalized(targetPosition - origin);
}

void SpawnedProjectilePayload::FlyStraight(float step) {
  position += direction * step;
  body.FlyStraight(room->LocalToWorld(position), step);
}

bool SpawnedProjectilePayload::IsFlightOver() const {
  constexpr float farthest = 20;
  // A payload that was launched right above its target has no direction in which it could fly on.
  const bool hasDirection = direction != Vector2{};
  const world::RoomGrid& grid = room->File().Grid;
  return flownWithoutTarget >= farthest || !hasDirection || grid.IsWall(grid.CellAt(position));
}

}  // namespace combat
