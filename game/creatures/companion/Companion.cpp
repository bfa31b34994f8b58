#include "game/creatures/companion/Companion.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/creatures/CreatureAnimation.h"
#include "game/creatures/companion/CompanionSight.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/floorplan/PlacedRooms.h"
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
  hero = app::Session<HeroBody>();
  Listen(hero->Route().onWaypointReached, [this] { AddCorner(); });
  Listen(hero->roomChanged, [this](world::Room* from, world::Room* to) {
    const bool isTeleported = from && to && from->Type() != to->Type();  // such rooms are far apart
    if (isTeleported) Teleport();
  });
  Teleport();
}

// Appears beside the hero, or in their place if there are walls on both sides.
void Companion::Teleport() {
  SetCurrentRoom(hero->CurrentRoom());
  Owner().SetPosition(hero->Position() + engine::up * heightAboveFloor);
  for (const float side : {PathFlight::keptDistance, -PathFlight::keptDistance}) {
    const engine::Vector3 beside = Position() + hero->Owner().Right() * side;
    if (IsWallBetween(*this, foundation::To2(beside))) continue;
    Owner().SetPosition(beside);
    break;
  }
  flightHeight = Position().y;
  StartIdle();
}

void Companion::OnUpdate() {
  if (!hero || !hero->CurrentRoom()) return;
  Sway();
  switch (state) {
    case States::Idle:
      return Idle();
    case States::Follow:
      return Follow();
    case States::Attack:
      return Attack();
  }
}

float Companion::DistanceToHero() const {
  return engine::Distance(Position2D(), hero->Position2D());
}

// Idle

void Companion::StartIdle() {
  state = States::Idle;
  flight.Stop();
  animator->Set("move_speed", 1);
  constexpr float specialChance = 0.2f;
  if (app::App::Service<engine::Random>().NextFloat() < specialChance) animator->SetTrigger("special");
}

void Companion::Idle() {
  constexpr float tooFar = 2;
  if (DistanceToHero() < tooFar) return LookForItem();
  const bool isPlayingSpecial = animator->State() == "base.special";
  if (!isPlayingSpecial) StartFollow();
}

// Follow

void Companion::StartFollow() {
  state = States::Follow;
  flight.SetPath(FindPathToHero(*this, *hero));
}

void Companion::Follow() {
  constexpr float closeEnough = PathFlight::keptDistance + 0.1f, tooFarToFly = 30;
  const float distance = DistanceToHero();
  if (distance <= closeEnough) return StartIdle();
  if (!flight.HasPath() || distance >= tooFarToFly) return Teleport();
  Fly();
  LookForItem();
}

// Called when the hero has turned a corner. If the companion is on its way but no longer sees the hero, it has to fly
// around this corner, too.
void Companion::AddCorner() {
  if (flight.HasPath() && !CanSeeHero(*this, *hero)) flight.AddCorner(hero->Route().History().back());
}

// Attack

// Only looks every few seconds, and never far from the hero.
void Companion::LookForItem() {
  constexpr double interval = 2;
  constexpr float farthestFromHero = 3;
  const bool isTooEarly = engine::Time::Now() - searchTime <= interval;
  const bool isNearHero = CurrentRoom() == hero->CurrentRoom() && DistanceToHero() <= farthestFromHero;
  if (isTooEarly || !isNearHero) return;
  searchTime = engine::Time::Now();
  if (world::RoomItem* item = FindItemInSight(*this)) StartAttack(*item);
}

void Companion::StartAttack(world::RoomItem& item) {
  state = States::Attack;
  destructibleRoomItem = item;
  biteStart.reset();
  hasHit = false;
  flight.SlowDown();  // to turn towards the item
  flight.SetPath({Position2D(), item.Position2D(), hero->Position2D()});
}

void Companion::Attack() {
  if (!destructibleRoomItem || destructibleRoomItem->CurrentRoom() != CurrentRoom()) return StartFollow();
  Fly();
  if (state != States::Attack) return;  // `Fly` has teleported it, because it had left all rooms

  // The bite takes a moment to hit. So it starts before the companion gets to the item.
  const float hitTime = AnimationInfo(*bite).strikeTime;
  if (!biteStart) {
    if (flight.LureTimeTo(destructibleRoomItem->Position2D()) > hitTime) return;
    animator->SetTrigger("attack");
    biteStart = engine::Time::Now();
  }
  const double time = engine::Time::Now() - *biteStart;
  if (time >= hitTime && !hasHit) {
    hasHit = true;
    SmashItems();
  }
  if (time >= bite->length) StartFollow();
}

// Smashes the item, and all others in that direction.
void Companion::SmashItems() {
  constexpr float radius = 5, angle = 160;
  const Vector2 direction = destructibleRoomItem->Position2D() - Position2D();
  for (world::RoomItem* item : FindItemsAhead(*this, direction, radius, angle)) item->TakeDamage(this);
}

// Movement

void Companion::Fly() {
  UpdateHeight();
  constexpr float turnPace = 5, climbPace = 0.5f;
  const float time = engine::Time::Delta();
  const Vector2 last = Position2D(), next = flight.Fly(hero->Position2D());
  Owner().SetPosition(foundation::To3(next, engine::Lerp(Position().y, flightHeight, time * climbPace)));

  if (flight.Direction() != Vector2{}) {
    const engine::Rotation goal = engine::Rotation::Look(foundation::To3(flight.Direction()));
    Owner().SetRotation(engine::Slerp(Owner().Rotation(), goal, time * turnPace));
  }

  constexpr float normalSpeed = 4;  // at which the flying animation plays at its own pace
  const float speed = time > 0 ? engine::Distance(next, last) / time : 0;
  animator->Set("move_speed", std::clamp(speed / normalSpeed, 1.0f, 2.5f));
  UpdateRoom();
}

// Measures the floor once per second. On stairs, the companion climbs gradually.
void Companion::UpdateHeight() {
  constexpr double interval = 1;
  if (engine::Time::Now() - heightTime <= interval) return;
  heightTime = engine::Time::Now();
  const engine::Vector3 floor = LocalToWorld(LocalPosition());  // local positions are on the floor
  flightHeight = floor.y + heightAboveFloor;
}

// Outside all rooms, the companion teleports to the hero.
void Companion::UpdateRoom() {
  if (CurrentRoom()->Contains(Position2D())) return;
  if (world::Room* room = app::Session<world::PlacedRooms>().GetRoom(Position()))
    SetCurrentRoom(room);
  else
    Teleport();
}

// Moves the body a little around the companion's position, also in flight.
void Companion::Sway() {
  const double time = engine::Time::Now();  // as a float, it would be too coarse after some days
  const auto swing = [time](double speed) { return static_cast<float>(std::sin(speed * time)); };
  constexpr float riseAboveFallenHero = 1, riseSpeed = 2;
  rise = engine::MoveTowards(rise, hero->IsAlive() ? 0 : riseAboveFallenHero, riseSpeed * engine::Time::Delta());
  body->SetLocalPosition({swing(1.1) * 0.12f, swing(2.7) * 0.1f + rise, swing(0.7) * 0.06f});
}

}  // namespace creatures
