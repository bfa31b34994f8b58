#include "game/world/rooms/RoomGrid.h"

#include <cmath>

#include "engine/core/Maths.h"

namespace world {

namespace {

// Moves a point outside the grid towards the centre, up to the edge.
engine::Vector2 PulledInside(engine::Vector2 point, engine::Vector2 half) {
  const float excess = std::max(std::abs(point.x) / half.x, std::abs(point.y) / half.y);
  return excess > 1 ? point / excess : point;
}

// How far uphill a point is along one axis, from 0 to 1. Returns `ifLevel` if the stair doesn't rise along that axis.
float ProgressUphill(float coordinate, float direction, float ifLevel) {
  if (direction == 0) return ifLevel;
  return direction > 0 ? coordinate : 1 - coordinate;
}

// The ramp reaches the upper floor after about 70% of the way, and bulges by up to 0.1 above that line.
float StairHeight(const StairInfo& stair, engine::Vector2 point) {
  const bool inner = stair.type == BarrierType::Inner;
  const float tx = ProgressUphill(point.x, stair.direction.x, inner ? 0 : 1);
  const float ty = ProgressUphill(point.y, stair.direction.y, inner ? 0 : 1);
  const float t = inner ? std::max(tx, ty) : std::min(tx, ty);
  return stair.height + RoomGrid::FloorStep * (engine::Clamp01(1.4f * t) + engine::Clamp(std::min(t, 1 - t), 0, 0.1f));
}

}  // namespace

bool StairInfo::IsCorner() const {
  return std::abs(direction.x) > 0.001f && std::abs(direction.y) > 0.001f;
}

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
  if (FloorAt(cell) >= 0 && FloorAt(next) >= 0) return FloorAt(cell) != FloorAt(next);

  const auto isSideOfStair = [&](Cell other) {
    const StairInfo& stair = StairAt(other);
    return stair.IsStair() && !stair.IsCorner() && Dot(stair.direction, ToVector(side)) == 0;
  };
  return (FloorAt(cell) >= 0 && isSideOfStair(next)) || (FloorAt(next) >= 0 && isSideOfStair(cell));
}

float RoomGrid::GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs) const {
  if (floorBlueprint.empty()) return 0;
  const engine::Vector2 half = Size() / 2;
  const engine::Vector2 point = (PulledInside(position, half) + half) / BlueprintCellSize;
  const Cell cell{std::clamp(static_cast<int>(point.x), 0, Width - 1),
                  std::clamp(static_cast<int>(point.y), 0, Height - 1)};

  const StairInfo& stair = StairAt(cell);
  const engine::Vector2 positionInCell = point - engine::Vector2(cell.x, cell.y);
  if (FloorAt(cell) >= 0) {
    const float floor = FloorStep * static_cast<float>(FloorAt(cell));
    if (stair.state != StairInfo::State::Bridge || flatStairs) return floor;
    return floor + BridgeHeight(0.5f + Dot(positionInCell - engine::Vector2(0.5f, 0.5f), stair.direction));
  }
  if (!stair.IsStair()) return 0;
  return flatStairs ? stair.height : StairHeight(stair, positionInCell);
}

}  // namespace world
