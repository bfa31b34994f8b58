#include "game/combat/payloads/SpawnedProjectilePayload.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/payloads/AttackPayloadManager.h"
#include "game/creatures/BaseCreature.h"
#include "game/creatures/Targets.h"
#include "game/foundation/geometry/Ground.h"
#include "game/presentation/effects/ParticlesControl.h"
#include "game/presentation/effects/ParticlesManager.h"

namespace combat {

using creatures::BaseCreature;
using engine::Vector2;
using engine::Vector3;
using world::ITargetable;

namespace {

constexpr float targetHeightToHitpointMultiplier = 0.75f;
constexpr float heightAboveGround = 1;
constexpr float targetLostDestroyDistance = 20;
constexpr float projectileHitCheckYPosError = 0.35f;
constexpr float payloadStraightforwardHitCheckPosError = 0.3f;
constexpr float payloadFollowTargetHitCheckPosError = 0.03f;

// A target that is farther away than this is no longer followed.
float GetPayloadDestroyDistance(const world::Room& room) {
  const engine::Rect rect = room.RoomRect();
  return 2 * engine::Length(Vector2{rect.width, rect.height});
}

}  // namespace

SpawnedProjectilePayload::SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, const PlacedArea& area,
                                                   ITargetable* target, Chain chain)
    : SpawnedPayload(std::move(strike), area), target(target), direction(area.Direction()), chain(std::move(chain)) {
  if (!this->chain.affected) this->chain.affected = std::make_shared<std::vector<engine::Ref<ITargetable>>>();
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
  if (!hasLostTarget && IsTargetGone()) LoseTarget();
  Move();
  if (body) MoveBody();
  if (!hasLostTarget) CheckTarget();
  if (hasLostTarget && IsFlightOver()) End();
}

// Flight

// A target that leaves for a room of another type, such as a bonus room, isn't followed.
bool SpawnedProjectilePayload::IsTargetGone() const {
  if (!target || !target->IsAvailable()) return true;
  const world::Room* targetRoom = target->CurrentRoom();
  return !targetRoom || targetRoom->Type() != room->Type();
}

void SpawnedProjectilePayload::LoseTarget() {
  if (hasLostTarget) return;
  hasLostTarget = true;
  targetLostAt = area.Position();
}

// A projectile that fell on its target from above has no direction to fly on in.
bool SpawnedProjectilePayload::IsFlightOver() const {
  const world::RoomGrid& grid = room->File().Grid;
  return direction == Vector2{} || engine::Distance(area.Position(), targetLostAt) >= targetLostDestroyDistance ||
         grid.IsWall(grid.CellAt(area.Position()));
}

void SpawnedProjectilePayload::FollowThroughDoor() {
  if (!Follows() || !room || IsTargetGone() || target->CurrentRoom() == room) return;
  const world::Room &last = *room, &next = *target->CurrentRoom();
  const auto convertDirection = [&](Vector2 vector) { return next.DirWorldToLocal(last.DirLocalToWorld(vector)); };
  const auto convertPosition = [&](Vector2 position) { return next.WorldToLocal(last.LocalToWorld(position)); };
  direction = convertDirection(direction);
  origin = convertPosition(origin);
  area.Place(convertPosition(area.Position()), convertDirection(area.Direction()));
  room = target->CurrentRoom();
}

void SpawnedProjectilePayload::Move() {
  const float step = Definition().Speed * engine::Time::Delta();
  if (!Follows()) return area.SetPosition(area.Position() + direction * step);
  const Vector2 position = PositionOf(*target);
  direction = engine::Normalized(position - origin);
  area.SetPosition(step > 0 ? engine::MoveTowards(area.Position(), position, step) : position);
}

void SpawnedProjectilePayload::CheckTarget() {
  const Arrival arrival = Follows() ? CheckFollowing() : CheckStraight();
  if (arrival.isThere) OnTargetReached(arrival.bodyHits);
  if (arrival.isPast || !target ||
      engine::Distance(PositionOf(*target), area.Position()) >= GetPayloadDestroyDistance(*room))
    LoseTarget();
}

SpawnedProjectilePayload::Arrival SpawnedProjectilePayload::CheckFollowing() const {
  const float distance = engine::Distance(PositionOf(*target), area.Position());
  const bool isThere = distance <= payloadFollowTargetHitCheckPosError;
  return {.isThere = isThere, .bodyHits = isThere && body};
}

// It counts as arrived if it passes close enough to the target.
SpawnedProjectilePayload::Arrival SpawnedProjectilePayload::CheckStraight() const {
  const Vector2 position = PositionOf(*target);
  if (engine::Dot(position - area.Position(), direction) > 0) return {};
  const Vector2 nearest = origin + direction * engine::Dot(position - origin, direction);
  const bool isThere = engine::Distance(nearest, position) <= payloadStraightforwardHitCheckPosError;
  const bool passesAboveOrBelow = std::abs(HeightAt(nearest) - AimHeight()) > projectileHitCheckYPosError;
  return {.isThere = isThere, .bodyHits = isThere && body && !passesAboveOrBelow, .isPast = true};
}

void SingleHitProjectilePayload::OnTargetReached(bool bodyHits) {
  ITargetable* target = Target();
  Area::Targets nearby;
  Sender().GetPossibleTargets(nearby, foundation::To2(room->LocalToWorld(area.Position())), area.Area().Reach());
  std::erase(nearby, target);
  Area::Targets targets = area.GetTargetsInside(nearby);
  targets.insert(targets.begin(), target);
  Hit(std::move(targets));
  if (bodyHits)  // otherwise the visible arrow flies on, past the target
    End();
  else
    LoseTarget();
}

// Visuals

void SpawnedProjectilePayload::ShowBody() {
  const engine::Object* holder = Sender().ProjectileHolder();
  Vector3 start = room->LocalToWorld(origin);
  launchHeight = holder ? holder->Position().y : Sender().LocalToWorld(Sender().LocalPosition()).y + heightAboveGround;
  start.y = launchHeight;
  if (target) {
    const float distance = engine::Distance(PositionOf(*target), origin);
    slope = distance > 0 ? (AimHeight() - launchHeight) / distance : 0;
  }
  const std::string& replacement = strike->execution->ProjectileVisualEffect;
  body = app::Session<presentation::ParticlesManager>().SpawnProjectile(
      replacement.empty() ? Definition().ProjectileVisualEffect : replacement, start);
}

void SpawnedProjectilePayload::MoveBody() {
  engine::Object& object = body->Owner();
  const Vector3 last = object.Position();
  Vector3 next = room->LocalToWorld(area.Position());
  if (Definition().MovementType == PayloadMovementType::StraightForward)
    next.y = HeightAt(area.Position());
  else
    next.y =
        hasLostTarget ? last.y : engine::MoveTowards(last.y, AimHeight(), Definition().Speed * engine::Time::Delta());
  object.SetPosition(next);
  if (next != last) object.SetRotation(engine::Rotation::Look(next - last));
}

float SpawnedProjectilePayload::AimHeight() const {
  return target->Position().y + targetHeightToHitpointMultiplier * target->Height();
}

float SpawnedProjectilePayload::HeightAt(Vector2 position) const {
  return launchHeight + slope * engine::Distance(position, origin);
}

// Chains

Area::Targets SpawnedProjectilePayload::Hit(Area::Targets targets) {
  if (Definition().IsUniqueTargeting) {
    // Targets touched by the chain have already been hit by another link, or will be.
    std::erase_if(targets, [&](ITargetable* hit) {
      return std::ranges::find(alreadyHit, hit) != alreadyHit.end() || (hit != target && WasTouched(*hit));
    });
    alreadyHit.insert(alreadyHit.end(), targets.begin(), targets.end());
  }
  if (Definition().IsSpreading && chain.length < Definition().SpreadingChainLength) SpreadFrom(targets);
  return SpawnedPayload::Hit(std::move(targets));
}

void SpawnedProjectilePayload::SpreadFrom(const Area::Targets& hit) {
  ++chain.length;
  chain.affected->insert(chain.affected->end(), hit.begin(), hit.end());
  std::vector<std::pair<ITargetable*, Area::Targets>> links;
  for (ITargetable* source : hit) {
    if (source->IsCreature()) links.emplace_back(source, GetTargetsForSpreading(*source));
  }
  Area::Targets reached;
  for (const auto& [source, nextTargets] : links) {
    for (ITargetable* next : nextTargets) {
      if (std::ranges::find(reached, next) != reached.end()) continue;
      reached.push_back(next);
      app::Session<AttackPayloadManager>().LaunchSpreadingPayload(strike, *next, PositionOf(*source), chain);
      chain.affected->push_back(next);
    }
  }
}

Area::Targets SpawnedProjectilePayload::GetTargetsForSpreading(const ITargetable& source) const {
  const CircularArea spreadingArea(Definition().SpreadingRange);
  const Area::Targets possible = creatures::GetPossibleTargets(Sender(), *strike->execution->Attack);
  Area::Targets found = spreadingArea.GetTargetsInside(possible, PositionOf(source), {0, 1});
  std::erase_if(found, [&](ITargetable* next) {
    if (next == &source || !next->IsAvailable() || !next->IsCreature()) return true;
    return Definition().IsUniqueTargeting && WasTouched(*next);
  });
  const auto limit = static_cast<size_t>(std::max(Definition().SpreadingTargetsNumber, 0));
  if (found.size() > limit) found.resize(limit);
  return found;
}

bool SpawnedProjectilePayload::WasTouched(const ITargetable& candidate) const {
  return std::ranges::any_of(*chain.affected, [&](const auto& touched) { return touched.Get() == &candidate; });
}

}  // namespace combat
