#include "game/creatures/companion/Companion.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/CreatureController.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/Paths.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/level/Level.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;

namespace {

constexpr float keptDistance = 1;         // from the hero
constexpr float followingPointSpeed = 8;  // units per second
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
  for (const float side : {keptDistance, -keptDistance}) {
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
  path.clear();
  switch (next) {
    case States::Idle: {
      constexpr float specialChance = 0.2f;
      animator->Set("move_speed", 1);
      if (app::App::Service<engine::Random>().NextFloat() < specialChance) animator->SetTrigger("special");
      return;
    }
    case States::Follow:
      CalculatePath();
      break;
    case States::Attack:
      path = {Position2D(), destructibleRoomItem->Position2D(), player->Position2D()};
      biteStart.reset();
      hasHit = false;
      break;
  }
  StartFlight(previous);
}

// Puts the following point on the new path. The farther it is ahead, the faster the companion flies.
void Companion::StartFlight(States previous) {
  constexpr float minLead = 0.1f;
  switch (previous) {
    case States::Idle:  // takes off gently
      agility = 0;
      followingPoint = Position2D();
      waypoint = 0;
      return;
    case States::Follow:
      return PlaceFollowingPoint(minLead);
    case States::Attack: {  // doesn't slow down after the bite
      const float lead = engine::Distance(followingPoint, Position2D());
      return PlaceFollowingPoint(lead + minLead);
    }
  }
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
  if (distance <= keptDistance + 0.1f) return Enter(States::Idle);
  const bool hasNoWay = path.empty();
  if (hasNoWay || distance >= tooFarToFly) return Teleport();
  Fly();
  LookForItem();
}

void Companion::Attack() {
  if (!destructibleRoomItem || destructibleRoomItem->CurrentRoom() != CurrentRoom()) return Enter(States::Follow);
  Fly();

  // The bite takes a moment to hit. It starts so early that it hits when the following point gets to the item.
  const float hitTime = AnimationInfo(*bite).StrikeTime;
  if (!biteStart) {
    const float distance = engine::Distance(destructibleRoomItem->Position2D(), followingPoint);
    if (distance / followingPointSpeed > hitTime) return;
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

// The path

// Leads straight to the hero if possible. Otherwise, it joins the path that the hero took, at its latest point in
// range. If there is none, the path stays empty.
void Companion::CalculatePath() {
  constexpr float range = 20;
  path.clear();
  if (IsPathBlocked(player->Position2D())) {
    const std::vector<Vector2>& history = player->PathHistory();
    auto junction = history.end();
    do {
      if (junction == history.begin()) return;
      --junction;
    } while (engine::Distance(*junction, Position2D()) >= range);
    path.assign(junction, history.end());
  }
  path.insert(path.begin(), Position2D());
  path.push_back(player->Position2D());
}

// As long as the companion sees the hero, it can fly there directly and doesn't need their corners.
void Companion::AddCorner() {
  const bool isFlying = !path.empty();
  if (!isFlying || !IsPathBlocked(player->Position2D())) return;
  path.insert(path.end() - 1, player->PathHistory().back());  // before the last point, which is the hero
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

// Flying

// Puts the following point on a new path, this far ahead of the companion.
void Companion::PlaceFollowingPoint(float ahead) {
  constexpr size_t startOfPath = 0;
  std::tie(followingPoint, waypoint) = foundation::GetPathOffsetPoint(path, Position2D(), startOfPath, ahead);
}

void Companion::MoveFollowingPoint() {
  const bool isLast = waypoint + 1 == path.size();
  Vector2 goal = path[waypoint];
  if (isLast) goal -= engine::Normalized(goal - followingPoint) * keptDistance;
  followingPoint = engine::MoveTowards(followingPoint, goal, followingPointSpeed * engine::Time::Delta());
  constexpr float tolerance = 0.05f;
  if (!isLast && engine::Distance(followingPoint, goal) < tolerance) ++waypoint;
}

void Companion::Fly() {
  path.back() = player->Position2D();
  MoveFollowingPoint();
  UpdateAltitude();

  constexpr float highestAgility = 8, agilityGrowth = 3.6f;  // per second
  constexpr float turnPace = 5, climbPace = 0.5f;
  const float time = engine::Time::Delta();
  agility = std::min(agility + agilityGrowth * time, highestAgility);
  const Vector2 last = Position2D();
  const Vector2 next = engine::Lerp(last, followingPoint, time * agility);
  Owner().SetPosition(foundation::To3(next, engine::Lerp(Position().y, altitude, time * climbPace)));

  const Vector2 toGoal = followingPoint - next;
  if (toGoal != Vector2{}) {
    const engine::Rotation goal = engine::Rotation::Look(foundation::To3(toGoal));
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
  altitude = LocalToWorld(LocalPosition()).y + heightAboveFloor;
  altitudeTime = engine::Time::Now();
}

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

// Smashes everything around the item.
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
