#include "game/world/rooms/RoomObstacles.h"

#include <optional>

#include "game/foundation/geometry/Ground.h"
#include "game/world/rooms/Room.h"

namespace world {

using engine::Vector2;

namespace {

// A rectangle around a line, which extends beyond it by `thickness` on all sides.
ObstacleArea AreaAround(Vector2 from, Vector2 to, float thickness) {
  const Vector2 along = engine::Normalized(to - from) * thickness;
  const Vector2 across{-along.y, along.x};
  return {from - along + across, to + along + across, to + along - across, from - along - across};
}

// Follows a row of cells, starting at `first`, and adds the cliffs on one side of it. A cliff that continues from cell
// to cell becomes a single area.
void AddCliffsAlong(RoomObstacles::Areas& areas, const RoomGrid& grid, Cell first, Direction row, Direction side,
                    float thickness) {
  constexpr float halfCell = RoomGrid::cellSize / 2.0f;
  std::optional<Vector2> begin;  // of the current cliff
  for (Cell cell = first; grid.Has(cell); cell = cell.Towards(row)) {
    if (!grid.IsCliff(cell, side)) continue;
    const Vector2 middle = grid.Center(cell) + ToVector(side) * halfCell;  // of this cell's side
    if (!begin) begin = middle - ToVector(row) * halfCell;
    const bool endsHere = !grid.IsCliff(cell.Towards(row), side);
    if (endsHere) {
      areas.push_back(AreaAround(*begin, middle + ToVector(row) * halfCell, thickness));
      begin.reset();
    }
  }
}

}  // namespace

void RoomObstacles::ClearCache() {
  full.clear();
  leapable.clear();
}

const RoomObstacles::Areas& RoomObstacles::GetFullObstacleAreas(float bodyRadius) {
  const auto [entry, isNew] = full.try_emplace(bodyRadius);
  Areas& areas = entry->second;
  if (isNew) {
    AddWalls(areas, bodyRadius);
    AddItems(areas, ItemType::FullObstacle, bodyRadius);
  }
  return areas;
}

const RoomObstacles::Areas& RoomObstacles::GetLeapableObstacleAreas(float bodyRadius) {
  const auto [entry, isNew] = leapable.try_emplace(bodyRadius);
  Areas& areas = entry->second;
  if (isNew) {
    AddItems(areas, ItemType::Obstacle, bodyRadius);
    AddCliffs(areas, bodyRadius);
  }
  return areas;
}

void RoomObstacles::AddWalls(Areas& areas, float bodyRadius) const {
  for (const engine::Box& wall : room.File().WallColliders) {
    const Vector2 centre{wall.centre.x, wall.centre.z};
    const float x = wall.size.x / 2 + bodyRadius, y = wall.size.z / 2 + bodyRadius;
    areas.push_back({centre + Vector2(x, y), centre + Vector2(x, -y), centre - Vector2(x, y), centre + Vector2(-x, y)});
  }
}

// A cliff is between two cells: it is the north side of one and the south side of the other, or the east and the west
// side. So it is enough to look at the north and east sides of all cells. There are no cliffs at the edge of the room.
void RoomObstacles::AddCliffs(Areas& areas, float bodyRadius) const {
  using enum Direction;
  const RoomGrid& grid = room.File().Grid;
  for (int y = 0; y < grid.Height; ++y) AddCliffsAlong(areas, grid, {0, y}, East, North, bodyRadius);
  for (int x = 0; x < grid.Width; ++x) AddCliffsAlong(areas, grid, {x, 0}, North, East, bodyRadius);
}

// Adds the items of this type, and the interactive ones.
void RoomObstacles::AddItems(Areas& areas, ItemType type, float bodyRadius) const {
  for (const RoomItemSlot& item : room.items) {
    if (item.itemType != type && item.itemType != ItemType::Interactive) continue;
    const engine::Vector3 facing = item.rotation * engine::forward;
    const float x = item.size.x / 2 + bodyRadius, y = item.size.y / 2 + bodyRadius;
    const float turn = foundation::DirToAngle({facing.x, facing.z}) - 90;  // an item that isn't rotated faces +y
    ObstacleArea& area = areas.emplace_back();
    for (const Vector2 corner : {Vector2(x, y), Vector2(-x, y), Vector2(-x, -y), Vector2(x, -y)})
      area.push_back(Vector2(item.position.x, item.position.z) + foundation::Rotate(corner, turn));
  }
}

RoomObstacles::Areas RoomObstacles::GetObstacleAreasWithShadows(Vector2 from, float distance, float bodyRadius,
                                                                bool isLeap) {
  const Areas& fullObstacles = GetFullObstacleAreas(bodyRadius);
  const Areas& leapableObstacles = GetLeapableObstacleAreas(bodyRadius);
  Areas areas;
  const auto addShadows = [&](const Areas& obstacles) {
    for (const ObstacleArea& obstacle : obstacles) areas.push_back(GetObstacleShadow(from, obstacle, distance));
  };
  addShadows(fullObstacles);
  if (!isLeap) addShadows(leapableObstacles);  // a leap can end behind them
  areas.insert(areas.end(), leapableObstacles.begin(), leapableObstacles.end());
  areas.insert(areas.end(), fullObstacles.begin(), fullObstacles.end());
  return areas;
}

}  // namespace world
