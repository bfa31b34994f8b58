#include "game/world/rooms/RoomGrid.h"

#include <algorithm>
#include <cmath>

namespace world {

namespace {

// Moves a point that is outside the grid straight towards the centre, up to the edge. `half` is half the grid's size.
engine::Vector2 PulledInside(engine::Vector2 point, engine::Vector2 half) {
  const float excess = std::max(std::abs(point.x) / half.x, std::abs(point.y) / half.y);
  return excess > 1 ? point / excess : point;
}

}  // namespace

engine::Vector2 RoomGrid::Size() const {
  return engine::Vector2(Width, Height) * cellSize;
}

engine::Vector2 RoomGrid::Offset() const {
  return engine::Vector2(1 - Width, 1 - Height) * (cellSize / 2.0f);
}

engine::Vector2 RoomGrid::Center(Cell cell) const {
  return Offset() + engine::Vector2(cell.x, cell.y) * cellSize;
}

Cell RoomGrid::CellAt(engine::Vector2 position) const {
  const engine::Vector2 cell = (position + Size() / 2) / cellSize;
  return {static_cast<int>(std::floor(cell.x)), static_cast<int>(std::floor(cell.y))};
}

bool RoomGrid::IsOnBorder(Cell cell) const {
  return cell.x == 0 || cell.y == 0 || cell.x == Width - 1 || cell.y == Height - 1;
}

bool RoomGrid::IsCliff(Cell cell, Direction side) const {
  const Cell next = cell.Towards(side);
  if (!Has(next)) return false;
  const bool isFloor = FloorAt(cell) >= 0, isNextFloor = FloorAt(next) >= 0;
  if (isFloor && isNextFloor) return FloorAt(cell) != FloorAt(next);
  if (!isFloor && !isNextFloor) return false;  // such as two stairs side by side

  // One cell is a floor, and the other may be a stair. If the stair is in `next`, the floor is on its opposite side.
  // But a stair is closed on its left and right alike, so the result is the same.
  const StairInfo& stair = StairAt(isFloor ? next : cell);
  return stair.IsClosedTowards(side);  // false for a wall or an empty cell
}

float RoomGrid::GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs) const {
  if (floors.empty()) return 0;
  const engine::Vector2 half = Size() / 2;
  const engine::Vector2 fromCorner = PulledInside(position, half) + half;  // from the southwest corner of the room
  const engine::Vector2 point = fromCorner / cellSize;                     // in cells
  const Cell cell{std::clamp(static_cast<int>(point.x), 0, Width - 1),
                  std::clamp(static_cast<int>(point.y), 0, Height - 1)};
  const engine::Vector2 pointInCell = point - engine::Vector2(cell.x, cell.y);

  // The cells of stairs have no floor level, so stairs have a height of their own. Bridges begin at their floor level.
  const StairInfo& stair = StairAt(cell);
  const float floor = floorStep * static_cast<float>(std::max(0, FloorAt(cell)));  // 0 for walls and empty cells
  const float lowest = stair.IsStair() ? stair.height : floor;
  return flatStairs ? lowest : lowest + stair.RiseAt(pointInCell);  // without a stair or bridge, the rise is 0
}

}  // namespace world
