#include "tools/rooms/WallFaces.h"

#include "game/world/Side.h"

namespace rooms {

using world::RoomGrid;

namespace {

// The face between a floor cell and a wall on that side of it; none if there is no wall.
std::optional<WallFace> FaceAt(const RoomGrid& grid, int x, int y, engine::Vector2 towardsWall) {
  const int wallX = x + static_cast<int>(towardsWall.x), wallY = y + static_cast<int>(towardsWall.y);
  if (!grid.Has(x, y) || grid.floorBlueprint[static_cast<size_t>(grid.Index(x, y))] < 0) return {};
  if (!grid.Has(wallX, wallY) || !grid.wallsBlueprint[static_cast<size_t>(grid.Index(wallX, wallY))]) return {};

  const float half = RoomGrid::BlueprintCellSize / 2.0f;
  const engine::Vector2 along{std::abs(towardsWall.y), std::abs(towardsWall.x)};
  const engine::Vector2 middle = grid.Center(x, y) + towardsWall * half;
  return WallFace{middle - along * half, middle + along * half, -towardsWall,
                  grid.GetHeightAtLocalPosition(grid.Center(x, y))};
}

}  // namespace

std::vector<WallFace> FindWallFaces(const RoomGrid& grid) {
  std::vector<WallFace> faces;
  const auto walk = [&](engine::Vector2 towardsWall, int length, auto cell) {
    bool goesOn = false;
    for (int i = 0; i < length; ++i) {
      const auto [x, y] = cell(i);
      const auto face = FaceAt(grid, x, y, towardsWall);
      if (face && goesOn && faces.back().height == face->height) {
        faces.back().end = face->end;
      } else if (face) {
        faces.push_back(*face);
      }
      goesOn = face.has_value();
    }
  };
  for (int y = 0; y < grid.Height; ++y) {
    for (float side : {1.0f, -1.0f}) walk({0, side}, grid.Width, [y](int x) { return std::pair(x, y); });
  }
  for (int x = 0; x < grid.Width; ++x) {
    for (float side : {1.0f, -1.0f}) walk({side, 0}, grid.Height, [x](int y) { return std::pair(x, y); });
  }
  return faces;
}

}  // namespace rooms
