#include "game/creatures/companion/Companion.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float heightAboveFloor = 0.5f;

}  // namespace

void Companion::Describe(engine::Description<Companion>& d) {
  d.Inherit<PlaceableBehaviour>();
  FIELDS(body);
}

void Companion::OnCreate() {
  animator = Owner().Need<engine::Animator>();
  bite = animator->FindClip("attack");
  if (!bite) throw std::runtime_error(Owner().Name() + " has no clip \"attack\"");
}

void Companion::Spawn() {
  Owner().SetActive(true);
  StopListening();
  player = app::App::Game().Player();
  Listen(player->OnWaypointReached, [this] { AddCorner(); });
  Listen(player->RoomChanged, [this](world::Room* from, world::Room* to) {
    const bool isTeleported = from && to && from->Type() != to->Type();  // such rooms are far apart
    if (isTeleported) Teleport();
  });
  Teleport();
}

void Companion::OnUpdate() {
  if (!player || !player->CurrentRoom()) return;
  Hover();
  switch (state) {
    case States::Idle:
      return Idle();
    case States::Follow:
      return Follow();
    case States::Attack:
      return Attack();
  }
}

// Appears beside the hero, or in their place if there are walls on both sides.
void Companion::Teleport() {
  SetCurrentRoom(player->CurrentRoom());
  Owner().SetPosition(player->Position() + engine::up * heightAboveFloor);
  for (const float side : {PathFlight::keptDistance, -PathFlight::keptDistance}) {
    const engine::Vector3 beside = Position() + player->Owner().Right() * side;
    if (IsPathBlocked(foundation::To2(beside))) continue;
    Owner().SetPosition(beside);
    break;
  }
  altitude = Position().y;
  Enter(States::Idle);
}

float Companion::DistanceToHero() const {
  return engine::Distance(Position2D(), player->Position2D());
}

// States

void Companion::Enter(States next) {
  const States previous = std::exchange(state, next);
  if (next == States::Idle) {
    flight.Stop();
    animator->Set("move_speed", 1);
    constexpr float specialChance = 0.2f;
    if (app::App::Service<engine::Random>().NextFloat() < specialChance) animator->SetTrigger("special");
    return;
  }

  PathFlight::Path path;
  if (next == States::Attack) {
    biteStart.reset();
    hasHit = false;
    path = {Position2D(), destructibleRoomItem->Position2D(), player->Position2D()};
  } else {
    path = FindPathToHero();
  }
  if (previous == States::Idle) return flight.TakeOff(std::move(path));

  // After a bite, the companion flies on as fast as before. On its way to an item, it first slows down.
  constexpr float minLead = 0.1f;
  const float lastLead = engine::Distance(flight.Lure(), Position2D());
  flight.Redirect(std::move(path), previous == States::Attack ? lastLead + minLead : minLead);
}

void Companion::Idle() {
  constexpr float tooFar = 2;
  if (DistanceToHero() < tooFar) return LookForItem();
  const bool isBusy = animator->State() == "base.special";
  if (!isBusy) Enter(States::Follow);
}

void Companion::Follow() {
  constexpr float tooFarToFly = 30;
  const float distance = DistanceToHero();
  if (distance <= PathFlight::keptDistance + 0.1f) return Enter(States::Idle);
  if (!flight.HasPath() || distance >= tooFarToFly) return Teleport();
  Fly();
  LookForItem();
}

void Companion::Attack() {
  if (!destructibleRoomItem || destructibleRoomItem->CurrentRoom() != CurrentRoom()) return Enter(States::Follow);
  Fly();

  // The bite takes a moment to hit. It starts so early that it hits when the lure gets to the item. The companion is
  // close behind.
  const float hitTime = AnimationInfo(*bite).StrikeTime;
  if (!biteStart) {
    const float distance = engine::Distance(destructibleRoomItem->Position2D(), flight.Lure());
    if (distance / PathFlight::lureSpeed > hitTime) return;
    animator->SetTrigger("attack");
    biteStart = engine::Time::Now();
  }
  const double time = engine::Time::Now() - *biteStart;
  if (time >= hitTime && !hasHit) {
    hasHit = true;
    Hit();
  }
  if (time >= bite->length) Enter(States::Follow);
}

// Flying

// Returns a straight line to the hero if there is no wall. Otherwise, the companion flies to the last corner of the
// hero's own path that is in range, and follows them from there. Returns nothing if there is no such corner.
PathFlight::Path Companion::FindPathToHero() const {
  constexpr float range = 20;
  PathFlight::Path path{player->Position2D()};  // from the hero back to the companion
  bool isInRange = !IsPathBlocked(player->Position2D());
  const std::vector<Vector2>& corners = player->PathHistory();
  for (auto corner = corners.rbegin(); !isInRange && corner != corners.rend(); ++corner) {
    path.push_back(*corner);
    isInRange = engine::Distance(*corner, Position2D()) < range;
  }
  if (!isInRange) return {};
  path.push_back(Position2D());
  std::ranges::reverse(path);
  return path;
}

// As long as the companion sees the hero, it can fly there directly and doesn't need the corners on their way.
void Companion::AddCorner() {
  if (flight.HasPath() && IsPathBlocked(player->Position2D())) flight.AddCorner(player->PathHistory().back());
}

// Is there a wall between the companion and this position? If the hero is in another room, there always is one.
bool Companion::IsPathBlocked(Vector2 position) const {
  const world::Room* room = player->CurrentRoom();
  const NavData* nav = NavData::Instance();
  if (CurrentRoom() != room) return true;
  if (!nav || !nav->HasMesh()) return false;
  const Vector2 from = room->WorldToLocal(Position()), to = room->WorldToLocal(foundation::To3(position));
  return nav->Mesh().Raycast(foundation::To3(from), foundation::To3(to)).has_value();
}

void Companion::Fly() {
  flight.SetEnd(player->Position2D());
  UpdateAltitude();

  constexpr float turnPace = 5, climbPace = 0.5f;
  const float time = engine::Time::Delta();
  const Vector2 last = Position2D(), next = flight.Fly(last);
  Owner().SetPosition(foundation::To3(next, engine::Lerp(Position().y, altitude, time * climbPace)));

  const Vector2 toLure = flight.Lure() - next;
  if (toLure != Vector2{}) {
    const engine::Rotation goal = engine::Rotation::Look(foundation::To3(toLure));
    Owner().SetRotation(engine::Slerp(Owner().Rotation(), goal, time * turnPace));
  }

  constexpr float normalSpeed = 4;  // at which the flying animation plays at its own pace
  const float speed = time > 0 ? engine::Distance(next, last) / time : 0;
  animator->Set("move_speed", std::clamp(speed / normalSpeed, 1.0f, 2.5f));
  UpdateRoom();
}

// The floor can be uneven, so its height is only measured once per second.
void Companion::UpdateAltitude() {
  constexpr double interval = 1;
  if (engine::Time::Now() - altitudeTime <= interval) return;
  const float floor = LocalToWorld(LocalPosition()).y;  // a local position has no height, so this is on the floor
  altitude = floor + heightAboveFloor;
  altitudeTime = engine::Time::Now();
}

// Outside all rooms, it teleports to the hero and is idle. If it was just biting an item, it may still hit it.
void Companion::UpdateRoom() {
  if (CurrentRoom()->Contains(Position2D())) return;
  world::Room* room = app::App::Game().Level()->GetRoom(Position());
  if (room)
    SetCurrentRoom(room);
  else
    Teleport();
}

// Sways a little, also in flight.
void Companion::Hover() {
  const double time = engine::Time::Now();  // as a float, it would be too coarse after some days
  const auto swing = [time](double speed) { return static_cast<float>(std::sin(speed * time)); };
  constexpr float riseAboveFallenHero = 1, riseSpeed = 2;
  rise = engine::MoveTowards(rise, player->IsAlive() ? 0 : riseAboveFallenHero, riseSpeed * engine::Time::Delta());
  body->SetLocalPosition({swing(1.1) * 0.12f, swing(2.7) * 0.1f + rise, swing(0.7) * 0.06f});
}

// Destructible items

// Attacks an item if it sees one. It only looks every few seconds, and never far from the hero.
void Companion::LookForItem() {
  constexpr double interval = 2;
  constexpr float farthestFromHero = 3;
  const bool isTooEarly = engine::Time::Now() - searchTime <= interval;
  const bool isNearHero = CurrentRoom() == player->CurrentRoom() && DistanceToHero() <= farthestFromHero;
  if (isTooEarly || !isNearHero) return;
  searchTime = engine::Time::Now();

  constexpr float radius = 16, angle = 80;
  const Vector2 forward = foundation::To2(Owner().Forward());
  itemsNearby.clear();
  CurrentRoom()->GetNearestDestructibleItemsInRadius(foundation::ZeroY(Position()), radius, itemsNearby);
  for (world::RoomItem* item : itemsNearby) {
    if (!item->IsAvailable() || !IsAhead(*item, forward, radius, angle) || !IsInSight(*item)) continue;
    destructibleRoomItem = item;
    return Enter(States::Attack);
  }
}

// Is there no wall in the way? Items are holes in the navmesh, so the line of sight ends a little before the item.
bool Companion::IsInSight(const world::RoomItem& item) const {
  constexpr float clearance = 2;
  const Vector2 position = item.Position2D();
  return !IsPathBlocked(position + engine::Normalized(Position2D() - position) * clearance);
}

// Is the item within this radius, and within half the angle to either side of the direction?
bool Companion::IsAhead(const world::RoomItem& item, Vector2 direction, float radius, float angle) const {
  const Vector2 offset = item.Position2D() - Position2D();
  return engine::Length(offset) <= radius && std::abs(foundation::SignedAngle(direction, offset)) <= angle / 2;
}

// Smashes everything ahead, in the direction of the item.
void Companion::Hit() {
  constexpr float radius = 5, angle = 160;
  const Vector2 direction = destructibleRoomItem->Position2D() - Position2D();
  itemsNearby.clear();
  CurrentRoom()->GetNearestDestructibleItemsInRadius(foundation::ZeroY(Position()), radius, itemsNearby);
  for (world::RoomItem* item : itemsNearby) {
    if (item->IsAvailable() && IsAhead(*item, direction, radius, angle)) item->TakeDamage(this);
  }
}

}  // namespace creatures
