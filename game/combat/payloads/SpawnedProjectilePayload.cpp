#include "game/combat/payloads/SpawnedProjectilePayload.h"

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Session.h"
#include "game/creatures/BaseCreature.h"
#include "game/presentation/effects/ParticlesControl.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace combat {

using creatures::BaseCreature;
using engine::Vector2;
using engine::Vector3;
using world::ITargetable;

SpawnedProjectilePayload::SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, Vector2 origin,
                                                   Vector2 launchDirection, ITargetable* target)
    : SpawnedPayload(std::move(strike), origin, launchDirection), target(target), direction(launchDirection) {
  ShowBody();
}

SpawnedProjectilePayload::~SpawnedProjectilePayload() {
  if (body) body->Stop();
}

void SpawnedProjectilePayload::Update() {
  if (state == State::Approaching && IsHoming()) FollowThroughDoor();  // first, because a step can already hit
  Step();
}

void SpawnedProjectilePayload::Step() {
  const BaseCreature* sender = strike->execution->Sender.Get();
  if (!sender || !sender->IsAlive() || !room) return End();

  if (state == State::Approaching && HasLostTarget()) FlyOn();
  const float step = Definition().Speed * engine::Time::Delta();
  if (state == State::Approaching && IsHoming())
    FollowTarget(step);
  else
    FlyStraight(step);
  if (body) MoveBody();

  if (state == State::Approaching) OnApproach();
  if (state == State::FlyingOn && IsFlightOver()) End();
}

// Positions are in the frame of a room. When the target has entered another room, they are converted to its frame.
void SpawnedProjectilePayload::FollowThroughDoor() {
  if (!room || HasLostTarget()) return;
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

void SpawnedProjectilePayload::FollowTarget(float step) {
  const Vector2 targetPosition = PositionOf(*target);
  const bool isCarried = Definition().Speed == 0;
  position = isCarried ? targetPosition : engine::MoveTowards(position, targetPosition, step);
  height = engine::MoveTowards(height, AimHeight(), step);
  // In case it loses the target and flies on. Measured from the origin, because the payload may already be at the
  // target.
  direction = engine::Normalized(targetPosition - origin);
}

void SpawnedProjectilePayload::FlyStraight(float step) {
  position += direction * step;
  if (!IsHoming()) height = StraightFlightHeight(position);  // a homing payload flies on at the height it has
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

// The visible projectile

void SpawnedProjectilePayload::ShowBody() {
  // It starts at the sender's weapon or hand. Creatures without such a point launch it from 1 m above the ground.
  constexpr float heightAboveGround = 1;
  const engine::Object* holder = Sender().ProjectileHolder();
  const float ground = Sender().LocalToWorld(Sender().LocalPosition()).y;
  height = launchHeight = holder ? holder->Position().y : ground + heightAboveGround;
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
  next.y = height;
  object.SetPosition(next);
  if (next != last) object.SetRotation(engine::Rotation::Look(next - last));
}

float SpawnedProjectilePayload::AimHeight() const {
  constexpr float shareOfHeight = 0.75f;
  return target->Position().y + shareOfHeight * target->Height();
}

float SpawnedProjectilePayload::StraightFlightHeight(Vector2 point) const {
  return launchHeight + slope * engine::Distance(point, origin);
}

}  // namespace combat
