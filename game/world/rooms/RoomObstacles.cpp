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
void AddCliffs(RoomObstacles::Areas& areas, const RoomGrid& grid, Cell first, Direction row, Direction side,
               float thickness) {
  constexpr float halfCell = RoomGrid::CellSize / 2.0f;
  std::optional<Vector2> begin;  // of the current cliff
  for (Cell cell = first; grid.Has(cell); cell = cell.Towards(row)) {
    if (!grid.IsCliff(cell, side)) continue;
    const Vector2 middle = grid.Center(cell) + ToVector(side) * halfCell;
    if (!begin) begin = middle - ToVector(row) * halfCell;
    const bool continues = grid.IsCliff(cell.Towards(row), side);
    if (continues) continue;
    areas.push_back(AreaAround(*begin, middle + ToVector(row) * halfCell, thickness));
    begin.reset();
  }
}

}  // namespace

void RoomObstacles::ClearCache() {
  full.clear();
  leapable.clear();
}

const RoomObstacles::Areas& RoomObstacles::GetFullObstacleAreas(float targetThickness) {
  const auto [entry, isNew] = full.try_emplace(targetThickness);
  Areas& areas = entry->second;
  if (isNew) {
    areas = GetWallAreas(targetThickness);
    AddItems(areas, ItemType::FullObstacle, targetThickness);
  }
  return areas;
}

const RoomObstacles::Areas& RoomObstacles::GetLeapableObstacleAreas(float targetThickness) {
  const auto [entry, isNew] = leapable.try_emplace(targetThickness);
  Areas& areas = entry->second;
  if (isNew) {
    AddItems(areas, ItemType::Obstacle, targetThickness);
    for (const ObstacleArea& cliff : GetCliffAreas(targetThickness)) areas.push_back(cliff);
  }
  return areas;
}

RoomObstacles::Areas RoomObstacles::GetWallAreas(float targetThickness) const {
  Areas areas;
  for (const engine::Box& wall : room.File().WallColliders) {
    const Vector2 centre{wall.centre.x, wall.centre.z};
    const float x = wall.size.x / 2 + targetThickness, y = wall.size.z / 2 + targetThickness;
    areas.push_back({centre + Vector2(x, y), centre + Vector2(x, -y), centre - Vector2(x, y), centre + Vector2(-x, y)});
  }
  return areas;
}

RoomObstacles::Areas RoomObstacles::GetCliffAreas(float targetThickness) const {
  using enum Direction;
  const RoomGrid& grid = room.File().Grid;
  Areas areas;
  for (int y = 0; y < grid.Height; ++y) AddCliffs(areas, grid, {0, y}, East, North, targetThickness);
  for (int x = 0; x < grid.Width; ++x) AddCliffs(areas, grid, {x, 0}, North, East, targetThickness);
  return areas;
}

// Adds the items of this type, and the interactive ones.
void RoomObstacles::AddItems(Areas& areas, ItemType type, float targetThickness) const {
  for (const RoomItemPlaceholder& item : room.items) {
    if (item.itemType != type && item.itemType != ItemType::Interactive) continue;
    const engine::Vector3 facing = item.rotation * engine::forward;
    const float x = item.size.x / 2 + targetThickness, y = item.size.y / 2 + targetThickness;
    const float turn = foundation::DirToAngle({facing.x, facing.z}) - 90;  // an item that isn't rotated faces +y
    ObstacleArea& area = areas.emplace_back();
    for (const Vector2 corner : {Vector2(x, y), Vector2(-x, y), Vector2(-x, -y), Vector2(x, -y)})
      area.push_back(Vector2(item.position.x, item.position.z) + foundation::Rotate(corner, turn));
  }
}

RoomObstacles::Areas RoomObstacles::GetObstacleAreasWithShadows(Vector2 from, float distance, float targetThickness,
                                                                bool isJumping) {
  Areas areas = GetObstacleShadows(from, distance, targetThickness, isJumping);
  for (const ObstacleArea& obstacle : GetLeapableObstacleAreas(targetThickness)) areas.push_back(obstacle);
  for (const ObstacleArea& obstacle : GetFullObstacleAreas(targetThickness)) areas.push_back(obstacle);
  return areas;
}

RoomObstacles::Areas RoomObstacles::GetObstacleShadows(Vector2 from, float distance, float targetThickness,
                                                       bool isJumping) {
  Areas shadows;
  for (const ObstacleArea& obstacle : GetFullObstacleAreas(targetThickness))
    shadows.push_back(GetObstacleShadow(from, obstacle, distance));
  if (isJumping) return shadows;  // whatever is behind a leapable obstacle can be reached
  for (const ObstacleArea& obstacle : GetLeapableObstacleAreas(targetThickness))
    shadows.push_back(GetObstacleShadow(from, obstacle, distance));
  return shadows;
}

}  // namespace world
