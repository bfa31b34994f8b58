/*
 * Flies a payload frame by frame in the coordinates of its room. An update first carries it into
 * the room of its target, then moves it and its visible body, looks whether it has arrived, and
 * ends it once it is lost and has left. A hit may launch further links through
 * AttackPayloadManager; all links of a chain share one list of those touched, while each payload
 * keeps its own count of links.
 */
#include "game/combat/flight/SpawnedProjectilePayload.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Object.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/flight/AttackPayloadManager.h"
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
  // Twice the diagonal: a room of 30 by 40 gives 100.
  const engine::Rect rect = room.RoomRect();
  return 2 * engine::Length(Vector2{rect.width, rect.height});
}

}  // namespace

SpawnedProjectilePayload::SpawnedProjectilePayload(std::shared_ptr<const combat::Strike> strike, const PlacedArea& area,
                                                   ITargetable* target, Chain chain)
    : SpawnedPayload(std::move(strike), area), target(target), direction(area.Direction()), chain(std::move(chain)) {
  // The first link makes the list. Later links get a copy of Chain whose pointer leads to the same
  // list.
  if (!this->chain.affected) this->chain.affected = std::make_shared<std::vector<engine::Ref<ITargetable>>>();
  ShowBody();
}

SpawnedProjectilePayload::~SpawnedProjectilePayload() {
  if (body) body->Stop();
}

void SpawnedProjectilePayload::Update() {
  // The door comes first, so that Step measures place, direction and target in one room's
  // coordinates.
  FollowThroughDoor();
  Step();
}

void SpawnedProjectilePayload::Step() {
  const BaseCreature* sender = strike->execution->Sender.Get();
  if (!sender || !sender->IsAlive() || !room) return End();
  // This must precede Move and CheckTarget: both read the target unless isLost is set. HasLeft
  // comes last, because CheckTarget may only now have set lostAt.
  if (!isLost && IsTargetGone()) LoseTarget();
  Move();
  if (body) MoveBody();
  if (!isLost) CheckTarget();
  if (isLost && HasLeft()) End();
}

// Flight

bool SpawnedProjectilePayload::IsTargetGone() const {
  if (!target || !target->IsAvailable()) return true;
  const world::Room* where = target->CurrentRoom();
  // Compares the type of the rooms, so a target in another room of the same type still counts as
  // there.
  return !where || where->Type() != room->Type();
}

void SpawnedProjectilePayload::LoseTarget() {
  // Keeps the first lostAt. SingleHitProjectilePayload may lose the target just before CheckTarget
  // does so again.
  if (isLost) return;
  isLost = true;
  lostAt = area.Position();
}

bool SpawnedProjectilePayload::HasLeft() const {
  const world::RoomGrid& grid = room->File().Grid;
  return engine::Distance(area.Position(), lostAt) >= targetLostDestroyDistance ||
         grid.IsWall(grid.CellAt(area.Position()));
}

void SpawnedProjectilePayload::FollowThroughDoor() {
  if (!Follows() || !room || IsTargetGone() || target->CurrentRoom() == room) return;
  const world::Room &last = *room, &next = *target->CurrentRoom();
  const auto turned = [&](Vector2 way) { return next.DirWorldToLocal(last.DirLocalToWorld(way)); };
  const auto moved = [&](Vector2 place) { return next.WorldToLocal(last.LocalToWorld(place)); };
  // The payload stays where it is in the world; only its coordinates change. The origin must be
  // converted too, because Move takes the direction from it.
  direction = turned(direction);
  origin = moved(origin);
  area.Place(moved(area.Position()), turned(area.Direction()));
  room = target->CurrentRoom();
}

void SpawnedProjectilePayload::Move() {
  const float step = Definition().Speed * engine::Time::Delta();
  if (!Follows()) return area.SetPosition(area.Position() + direction * step);
  const Vector2 place = PlaceOf(*target);
  direction = engine::Normalized(place - origin);
  // A follower without speed is put right on its target, which is how an aura sticks to its
  // bearer. With speed 10 and a frame of 0.02, it moves at most 0.2. Once lost, it flies on in the
  // last direction set here.
  area.SetPosition(step > 0 ? engine::MoveTowards(area.Position(), place, step) : place);
}

void SpawnedProjectilePayload::CheckTarget() {
  const Arrival arrival = Follows() ? CheckFollowing() : CheckStraight();
  if (arrival.isThere) OnTargetReached(arrival.bodyHits);
  // The target is tested again, as the hit above may have removed it.
  if (arrival.isPast || !target ||
      engine::Distance(PlaceOf(*target), area.Position()) >= GetPayloadDestroyDistance(*room))
    LoseTarget();
}

SpawnedProjectilePayload::Arrival SpawnedProjectilePayload::CheckFollowing() const {
  const float distance = engine::Distance(PlaceOf(*target), area.Position());
  // MoveTowards stops on the target's place, so a narrow margin is enough. isPast stays false: a
  // payload that sticks to its target arrives anew each frame.
  const bool isThere = distance <= payloadFollowTargetHitCheckPosError;
  return {.isThere = isThere, .bodyHits = isThere && body};
}

// It counts as arrived if it passes close enough to the target.
SpawnedProjectilePayload::Arrival SpawnedProjectilePayload::CheckStraight() const {
  const Vector2 place = PlaceOf(*target);
  // From (0, 0) along (1, 0) to a target at (5, 0.2), nothing happens at x = 4.9. At x = 5.1 the
  // target lies behind; the nearest point of the path is (5, 0), 0.2 away and within 0.3, so it
  // arrived. Measuring from the path keeps a fast payload from skipping its target between two
  // frames.
  if (engine::Dot(place - area.Position(), direction) > 0) return {};
  const Vector2 nearest = origin + direction * engine::Dot(place - origin, direction);
  const bool isThere = engine::Distance(nearest, place) <= payloadStraightforwardHitCheckPosError;
  const bool isHigh = std::abs(HeightAt(nearest) - AimHeight()) > projectileHitCheckYPosError;
  return {.isThere = isThere, .bodyHits = isThere && body && !isHigh, .isPast = true};
}

void SingleHitProjectilePayload::OnTargetReached(bool bodyHits) {
  ITargetable* target = Target();
  Area::Targets near;
  Sender().GetPossibleTargets(near, foundation::To2(room->LocalToWorld(area.Position())), area.Area().Reach());
  // The target is taken out and put in front, so it is hit exactly once here, even if the area
  // would not contain it.
  std::erase(near, target);
  Area::Targets targets = area.GetTargetsInside(near);
  targets.insert(targets.begin(), target);
  Hit(std::move(targets));
  // If the body passes above or below, the hit still counts but the body flies on. Being lost, it
  // is not checked again and cannot hit twice.
  bodyHits ? End() : LoseTarget();
}

// Visuals

void SpawnedProjectilePayload::ShowBody() {
  const engine::Object* holder = Sender().ProjectileHolder();
  Vector3 start = room->LocalToWorld(origin);
  launchHeight = holder ? holder->Position().y : Sender().LocalToWorld(Sender().LocalPosition()).y + heightAboveGround;
  start.y = launchHeight;
  if (target) {
    const float way = engine::Distance(PlaceOf(*target), origin);
    // Height gained per unit of way: from 1 up to 1.5 over a way of 10 gives 0.05, so the body is
    // at 1.2 after 4. Without a target the slope stays 0 and the flight is level.
    slope = way > 0 ? (AimHeight() - launchHeight) / way : 0;
  }
  const std::string& own = strike->execution->ProjectileVisualEffect;
  body = app::Session<presentation::ParticlesManager>().SpawnProjectile(
      own.empty() ? Definition().ProjectileVisualEffect : own, start);
}

void SpawnedProjectilePayload::MoveBody() {
  engine::Object& shown = body->Owner();
  const Vector3 before = shown.Position();
  Vector3 now = room->LocalToWorld(area.Position());
  if (Definition().MovementType == PayloadMovementType::StraightForward)
    now.y = HeightAt(area.Position());
  else
    now.y = isLost ? before.y : engine::MoveTowards(before.y, AimHeight(), Definition().Speed * engine::Time::Delta());
  shown.SetPosition(now);
  if (now != before) shown.SetRotation(engine::Rotation::Look(now - before));
}

float SpawnedProjectilePayload::AimHeight() const {
  // A target 2 high that stands at height 0 is aimed at 1.5.
  return target->Position().y + targetHeightToHitpointMultiplier * target->Height();
}

float SpawnedProjectilePayload::HeightAt(Vector2 place) const {
  return launchHeight + slope * engine::Distance(place, origin);
}

// Chains

Area::Targets SpawnedProjectilePayload::Hit(Area::Targets targets) {
  if (Definition().IsUniqueTargeting) {
    // Targets touched by the chain have already been hit by another link, or will be.
    std::erase_if(targets, [&](ITargetable* one) {
      // The payload's own target is exempt from the chain's list, because the link before has
      // already entered it there. alreadyHit still keeps this payload from hitting it twice.
      return std::ranges::find(alreadyHit, one) != alreadyHit.end() || (one != target && WasTouched(*one));
    });
    alreadyHit.insert(alreadyHit.end(), targets.begin(), targets.end());
  }
  // Must run before the targets are moved into the base Hit. With SpreadingChainLength 2, the
  // first payload (length 0) and its links (length 1) spread, and the links after them (length 2)
  // do not.
  if (Definition().IsSpreading && chain.length < Definition().SpreadingChainLength) GoOnFrom(targets);
  return SpawnedPayload::Hit(std::move(targets));
}

void SpawnedProjectilePayload::GoOnFrom(const Area::Targets& hit) {
  ++chain.length;
  chain.affected->insert(chain.affected->end(), hit.begin(), hit.end());
  std::vector<std::pair<ITargetable*, Area::Targets>> links;
  for (ITargetable* source : hit) {
    // All links are searched for before one is launched, so the launches below do not change what
    // a later source finds. If A finds C and D, and B finds D and E, then D is reached from A
    // only.
    if (source->IsCreature()) links.emplace_back(source, GetTargetsForSpreading(*source));
  }
  Area::Targets reached;
  for (const auto& [source, next] : links) {
    for (ITargetable* one : next) {
      if (std::ranges::find(reached, one) != reached.end()) continue;
      reached.push_back(one);
      app::Session<AttackPayloadManager>().LaunchSpreadingPayload(strike, *one, PlaceOf(*source), chain);
      chain.affected->push_back(one);
    }
  }
}

Area::Targets SpawnedProjectilePayload::GetTargetsForSpreading(const ITargetable& source) const {
  const CircularArea near(Definition().SpreadingRange);
  const Area::Targets possible = creatures::GetPossibleTargets(Sender(), *strike->execution->Attack);
  Area::Targets found = near.GetTargetsInside(possible, PlaceOf(source), {0, 1});
  std::erase_if(found, [&](ITargetable* one) {
    if (one == &source || !one->IsAvailable() || !one->IsCreature()) return true;
    return Definition().IsUniqueTargeting && WasTouched(*one);
  });
  // A negative number becomes 0; cast as it is, it would turn into a huge limit. The cut follows
  // the filter, so excluded targets take up no places.
  const auto limit = static_cast<size_t>(std::max(Definition().SpreadingTargetsNumber, 0));
  if (found.size() > limit) found.resize(limit);
  return found;
}

bool SpawnedProjectilePayload::WasTouched(const ITargetable& one) const {
  return std::ranges::any_of(*chain.affected, [&](const auto& touched) { return touched.Get() == &one; });
}

}  // namespace combat
