#include "game/world/rooms/RoomGrid.h"

#include <cmath>

#include "engine/core/Maths.h"

namespace world {

namespace {

// A point outside comes back to where the line from the centre leaves the grid.
engine::Vector2 PulledInside(engine::Vector2 point, engine::Vector2 half) {
  const float excess = std::max(std::abs(point.x) / half.x, std::abs(point.y) / half.y);
  return excess > 1 ? point / excess : point;
}

float Along(float place, float direction, float sideways) {
  return direction > 0 ? place : direction < 0 ? 1 - place : sideways;
}

// Up to a full step soon after the middle; the tread swells a little above it.
float StairHeight(const StairInfo& stair, engine::Vector2 place) {
  const bool inner = stair.type == BarrierType::Inner;
  const float tx = Along(place.x, stair.direction.x, inner ? 0 : 1);
  const float ty = Along(place.y, stair.direction.y, inner ? 0 : 1);
  const float t = inner ? std::max(tx, ty) : std::min(tx, ty);
  return stair.height + RoomGrid::FloorStep * (engine::Clamp01(1.4f * t) + engine::Clamp(std::min(t, 1 - t), 0, 0.1f));
}

}  // namespace

bool StairInfo::IsCorner() const {
  return std::abs(direction.x) > 0.001f && std::abs(direction.y) > 0.001f;
}

engine::Vector2 RoomGrid::Size() const {
  return engine::Vector2(Width, Height) * BlueprintCellSize;
}

engine::Vector2 RoomGrid::Offset() const {
  return engine::Vector2(1 - Width, 1 - Height) * (BlueprintCellSize / 2.0f);
}

engine::Vector2 RoomGrid::Center(int x, int y) const {
  return Offset() + engine::Vector2(x, y) * BlueprintCellSize;
}

bool RoomGrid::IsWall(engine::Vector2 position) const {
  const engine::Vector2 cell = (position + Size() / 2) / BlueprintCellSize;
  const int x = static_cast<int>(std::floor(cell.x)), y = static_cast<int>(std::floor(cell.y));
  return !Has(x, y) || wallsBlueprint[static_cast<size_t>(Index(x, y))];
}

bool RoomGrid::IsCliff(int x, int y, bool towardsNorth) const {
  const size_t a = static_cast<size_t>(Index(x, y)), b = a + static_cast<size_t>(towardsNorth ? Width : 1);
  if (floorBlueprint[a] >= 0 && floorBlueprint[b] >= 0) return floorBlueprint[a] != floorBlueprint[b];

  const auto isSideOfStair = [&](size_t cell) {
    const StairInfo& stair = stairsBlueprint[cell];
    return stair.IsStair() && !stair.IsCorner() && (towardsNorth ? stair.direction.x : stair.direction.y) != 0;
  };
  return (floorBlueprint[a] >= 0 && isSideOfStair(b)) || (floorBlueprint[b] >= 0 && isSideOfStair(a));
}

float RoomGrid::GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs) const {
  if (floorBlueprint.empty()) return 0;
  const engine::Vector2 half = Size() / 2;
  const engine::Vector2 cell = (PulledInside(position, half) + half) / BlueprintCellSize;
  const int x = std::clamp(static_cast<int>(cell.x), 0, Width - 1);
  const int y = std::clamp(static_cast<int>(cell.y), 0, Height - 1);

  const size_t index = static_cast<size_t>(Index(x, y));
  if (floorBlueprint[index] >= 0) return FloorStep * static_cast<float>(floorBlueprint[index]);
  const StairInfo& stair = stairsBlueprint[index];
  if (!stair.IsStair()) return 0;
  return flatStairs ? stair.height : StairHeight(stair, cell - engine::Vector2(x, y));
}

}  // namespace world
