#include "game/world/rooms/RoomGrid.h"

#include <cmath>

#include "engine/core/Maths.h"

namespace world {

namespace {

// Moves a point that is outside the grid towards the centre, up to the edge. `half` is half the size of the grid.
engine::Vector2 PulledInside(engine::Vector2 point, engine::Vector2 half) {
  const float excess = std::max(std::abs(point.x) / half.x, std::abs(point.y) / half.y);
  return excess > 1 ? point / excess : point;
}

// How far up a stair a point is, from 0 to 1. `point` is its position in the cell, from 0 to 1 on both axes.
float ShareUphill(const StairInfo& stair, engine::Vector2 point) {
  const float alongX = stair.direction.x > 0 ? point.x : 1 - point.x;
  const float alongY = stair.direction.y > 0 ? point.y : 1 - point.y;
  // A corner consists of two straight stairs, one along each axis. You walk on the higher one at an inner corner, and
  // on the lower one at an outer corner.
  switch (stair.type) {
    case BarrierType::Inner:
      return std::max(alongX, alongY);
    case BarrierType::Outer:
      return std::min(alongX, alongY);
    case BarrierType::Straight:
      break;
  }
  return stair.direction.x != 0 ? alongX : alongY;
}

float HeightOnStair(const StairInfo& stair, engine::Vector2 point) {
  const float share = ShareUphill(stair, point);
  const float ramp = engine::Clamp01(1.4f * share);  // reaches the upper floor after about 70% of the way
  const float bulge = engine::Clamp(std::min(share, 1 - share), 0, 0.1f);  // on top of it, except at both ends
  return stair.height + RoomGrid::FloorStep * (ramp + bulge);
}

}  // namespace

float RoomGrid::BridgeHeight(float share) {
  constexpr float rise = 0.45f;
  return rise * share * (2 - share);
}

engine::Vector2 RoomGrid::Size() const {
  return engine::Vector2(Width, Height) * BlueprintCellSize;
}

engine::Vector2 RoomGrid::Offset() const {
  return engine::Vector2(1 - Width, 1 - Height) * (BlueprintCellSize / 2.0f);
}

engine::Vector2 RoomGrid::Center(Cell cell) const {
  return Offset() + engine::Vector2(cell.x, cell.y) * BlueprintCellSize;
}

Cell RoomGrid::CellAt(engine::Vector2 position) const {
  const engine::Vector2 cell = (position + Size() / 2) / BlueprintCellSize;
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
  if (!isFloor && !isNextFloor) return false;

  // One of them is a floor. If the other one is a straight stair, you can walk from one to the other at the ends of the
  // stair, but not at its sides.
  const StairInfo& stair = StairAt(isFloor ? next : cell);
  const bool isSideOfStair = Dot(stair.direction, ToVector(side)) == 0;
  return stair.IsStair() && !stair.IsCorner() && isSideOfStair;
}

float RoomGrid::GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs) const {
  if (floorBlueprint.empty()) return 0;
  const engine::Vector2 half = Size() / 2;
  const engine::Vector2 point = (PulledInside(position, half) + half) / BlueprintCellSize;  // in cells
  const Cell cell{std::clamp(static_cast<int>(point.x), 0, Width - 1),
                  std::clamp(static_cast<int>(point.y), 0, Height - 1)};
  const engine::Vector2 pointInCell = point - engine::Vector2(cell.x, cell.y);
  const StairInfo& stair = StairAt(cell);

  if (stair.IsStair()) return flatStairs ? stair.height : HeightOnStair(stair, pointInCell);
  if (FloorAt(cell) < 0) return 0;
  const float floor = FloorStep * static_cast<float>(FloorAt(cell));
  if (stair.state != StairInfo::State::Bridge || flatStairs) return floor;
  const float fromMiddle = Dot(pointInCell - engine::Vector2(0.5f, 0.5f), stair.direction);  // -0.5 at the bank, or 0.5
  return floor + BridgeHeight(0.5f + fromMiddle);
}

}  // namespace world
