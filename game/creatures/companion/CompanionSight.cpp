/*
 * Answers what a companion can see and reach. Walls are found by casting a ray through a navmesh,
 * and items by filtering those of the companion's room by distance and angle, then by walls.
 * Nothing is remembered between calls, so each result holds only for the current positions.
 */
#include "game/creatures/companion/CompanionSight.h"

#include <ranges>

#include "engine/scene/Object.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/navigation/NavData.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;

// The rooms are compared first because the ray is only meaningful in the room that the navmesh
// belongs to.
bool CanSeeHero(const Companion& companion, const HeroBody& hero) {
  return companion.CurrentRoom() == hero.CurrentRoom() && !IsWallBetween(companion, hero.Position2D());
}

bool IsWallBetween(const Companion& companion, Vector2 position) {
  const NavData* nav = NavData::Instance();  // of the hero's room
  // Without a mesh, nothing counts as a wall.
  if (!nav || !nav->HasMesh()) return false;
  const world::Room& room = *companion.CurrentRoom();
  // The ray is cast in the room's local coordinates, so both ends are converted.
  const Vector2 from = room.WorldToLocal(companion.Position()), to = room.WorldToLocal(foundation::To3(position));
  return nav->Mesh().Raycast(foundation::To3(from), foundation::To3(to)).has_value();
}

PathFlight::Path FindPathToHero(const Companion& companion, const HeroBody& hero) {
  const Vector2 start = companion.Position2D(), end = hero.Position2D();
  PathFlight::Path path{start, end};
  if (CanSeeHero(companion, hero)) return path;

  // Go back the hero's way until there is a corner near enough to start from.
  constexpr float range = 20;
  // Each older corner goes in right behind the start, which keeps the walking order. If the hero
  // passed A, B and C, and only A and B are within range, the path is start, B, C, hero.
  for (const Vector2 corner : hero.Route().History() | std::views::reverse) {
    path.insert(path.begin() + 1, corner);
    if (engine::Distance(corner, start) < range) return path;
  }
  return {};
}

world::RoomItem* FindItemInSight(const Companion& companion) {
  constexpr float radius = 16, angle = 80;
  const Vector2 forward = foundation::To2(companion.Owner().Forward());
  for (world::RoomItem* item : FindItemsAhead(companion, forward, radius, angle)) {
    // An item is a hole in the navmesh, just like a wall. So the line of sight ends a little before it.
    constexpr float clearance = 2;
    const Vector2 toCompanion = companion.Position2D() - item->Position2D();
    const Vector2 before = item->Position2D() + engine::Normalized(toCompanion) * clearance;
    // The items come nearest first, so the first one with a clear line is the answer.
    if (!IsWallBetween(companion, before)) return item;
  }
  return nullptr;
}

std::vector<world::RoomItem*> FindItemsAhead(const Companion& companion, Vector2 direction, float radius, float angle) {
  std::vector<world::RoomItem*> items;
  companion.CurrentRoom()->GetNearestDestructibleItemsInRadius(foundation::ZeroY(companion.Position()), radius, items);
  // Erasing keeps the order of the remaining items. An angle of 80 lets through items up to 40
  // degrees to either side.
  std::erase_if(items, [&](const world::RoomItem* item) {
    const bool isAhead = engine::Angle(direction, item->Position2D() - companion.Position2D()) <= angle / 2;
    return !isAhead || !item->IsAvailable();
  });
  return items;
}

}  // namespace creatures
