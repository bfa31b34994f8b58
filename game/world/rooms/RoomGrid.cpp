#include "game/world/rooms/RoomGrid.h"

#include <cmath>

#include "engine/core/Maths.h"

namespace world {

namespace {

// Moves a point that is outside the grid straight towards the centre, up to the edge. `half` is half the grid's size.
engine::Vector2 PulledInside(engine::Vector2 point, engine::Vector2 half) {
  const float excess = std::max(std::abs(point.x) / half.x, std::abs(point.y) / half.y);
  return excess > 1 ? point / excess : point;
}

// How far up a stair a point is, from 0 to 1. `point` is its position in the cell, from 0 to 1 on both axes.
float ShareUphill(const StairInfo& stair, engine::Vector2 point) {
  const float alongX = stair.direction.x > 0 ? point.x : 1 - point.x;
  const float alongY = stair.direction.y > 0 ? point.y : 1 - point.y;
  switch (stair.type) {
    case BarrierType::Straight:
      return stair.direction.x != 0 ? alongX : alongY;
    case BarrierType::Concave:  // The upper floor is on two sides, and both lead up to it.
      return std::max(alongX, alongY);
    case BarrierType::Convex:  // The lower floor is on two sides, and both lead down to it.
      return std::min(alongX, alongY);
  }
  return 0;
}

// Creatures don't climb single steps. They walk up a ramp that follows them.
float HeightOnStair(const StairInfo& stair, engine::Vector2 point) {
  const float share = ShareUphill(stair, point);

  // The last step is broad. So the ramp has already reached the upper floor where this step begins.
  constexpr float steepness = 1.4f;
  const float ramp = engine::Clamp01(steepness * share);

  // The ramp is raised a little, so that no feet sink into the steps. At both ends, it must meet the floor. So it is
  // only raised as far as the point is from the nearer end.
  constexpr float maxRaise = 0.1f;
  const float fromNearerEnd = std::min(share, 1 - share);
  const float raise = engine::Clamp(fromNearerEnd, 0, maxRaise);

  return stair.height + RoomGrid::FloorStep * (ramp + raise);
}

// How far across its cell a bridge has got, from 0 at the bank to 1 at the edge of the room.
float ShareOfBridge(const StairInfo& bridge, engine::Vector2 point) {
  constexpr engine::Vector2 centre{0.5f, 0.5f};
  return 0.5f + Dot(point - centre, bridge.direction);
}

// Whether a move in this direction crosses the left or right edge of a stair, where nobody can get on or off. A corner
// has no such edges: next to it are only straight stairs, and floors that are level with it.
bool CrossesEdgeOfStair(const StairInfo& stair, Direction move) {
  const bool isAcross = Dot(stair.direction, ToVector(move)) == 0;  // neither uphill nor downhill
  return stair.IsStair() && !stair.IsCorner() && isAcross;
}

}  // namespace

float RoomGrid::BridgeHeight(float share) {
  constexpr float rise = 0.45f;  // at the edge of the room, the top of the arch
  return rise * share * (2 - share);
}

engine::Vector2 RoomGrid::Size() const {
  return engine::Vector2(Width, Height) * CellSize;
}

engine::Vector2 RoomGrid::Offset() const {
  return engine::Vector2(1 - Width, 1 - Height) * (CellSize / 2.0f);
}

engine::Vector2 RoomGrid::Center(Cell cell) const {
  return Offset() + engine::Vector2(cell.x, cell.y) * CellSize;
}

Cell RoomGrid::CellAt(engine::Vector2 position) const {
  const engine::Vector2 cell = (position + Size() / 2) / CellSize;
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
  if (isFloor) return CrossesEdgeOfStair(StairAt(next), side);
  if (isNextFloor) return CrossesEdgeOfStair(StairAt(cell), side);
  return false;  // such as two stairs side by side
}

float RoomGrid::GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs) const {
  if (floors.empty()) return 0;
  const engine::Vector2 half = Size() / 2;
  const engine::Vector2 fromCorner = PulledInside(position, half) + half;  // from the southwest corner of the room
  const engine::Vector2 point = fromCorner / CellSize;                     // in cells
  const Cell cell{std::clamp(static_cast<int>(point.x), 0, Width - 1),
                  std::clamp(static_cast<int>(point.y), 0, Height - 1)};
  const engine::Vector2 pointInCell = point - engine::Vector2(cell.x, cell.y);
  const StairInfo& stair = StairAt(cell);

  if (stair.IsStair()) return flatStairs ? stair.height : HeightOnStair(stair, pointInCell);
  if (FloorAt(cell) < 0) return 0;  // a wall or an empty cell
  const float floor = FloorStep * static_cast<float>(FloorAt(cell));
  if (stair.IsBridge() && !flatStairs) return floor + BridgeHeight(ShareOfBridge(stair, pointInCell));
  return floor;
}

}  // namespace world
