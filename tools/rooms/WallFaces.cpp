#include "tools/rooms/WallFaces.h"

#include "game/world/rooms/Side.h"
#include "tools/rooms/Scan.h"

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
  const bool isInDoor = x == 0 || y == 0 || x == grid.Width - 1 || y == grid.Height - 1;
  return WallFace{middle - along * half, middle + along * half, -towardsWall,
                  grid.GetHeightAtLocalPosition(grid.Center(x, y)), isInDoor};
}

bool IsLevel(const RoomGrid& grid, int x, int y, engine::Vector2 way) {
  const int nextX = x + static_cast<int>(way.x), nextY = y + static_cast<int>(way.y);
  return grid.Has(nextX, nextY) && grid.floorBlueprint[static_cast<size_t>(grid.Index(nextX, nextY))] ==
                                       grid.floorBlueprint[static_cast<size_t>(grid.Index(x, y))];
}

}  // namespace

engine::Vector2 WallFace::Nearest(engine::Vector2 place) const {
  return At(engine::Clamp(Dot(place - begin, engine::Normalized(end - begin)), 0, Length()));
}

std::vector<WallFace> FindWallFaces(const RoomGrid& grid) {
  std::vector<WallFace> faces;
  const std::vector<bool> isLow = LowWalls(grid);
  const auto walk = [&](engine::Vector2 towardsWall, int length, auto cell) {
    bool goesOn = false;
    for (int i = 0; i < length; ++i) {
      const auto [x, y] = cell(i);
      const auto face = FaceAt(grid, x, y, towardsWall);
      if (face && goesOn && faces.back().height == face->height && faces.back().isInDoor == face->isInDoor) {
        faces.back().end = face->end;
      } else if (face) {
        faces.push_back(*face);
        const int wall = grid.Index(x + static_cast<int>(towardsWall.x), y + static_cast<int>(towardsWall.y));
        faces.back().isLow = isLow[static_cast<size_t>(wall)];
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

std::vector<WallCorner> FindWallCorners(const RoomGrid& grid) {
  std::vector<WallCorner> corners;
  const float half = RoomGrid::BlueprintCellSize / 2.0f;
  for (int y = 0; y < grid.Height; ++y) {
    for (int x = 0; x < grid.Width; ++x) {
      for (int turn = 0; turn < 4; ++turn) {
        const engine::Vector2 a = world::Turned({1, 0}, turn), b = world::Turned({0, 1}, turn);
        const auto wall = FaceAt(grid, x, y, -a);
        if (!wall || wall->isInDoor || !FaceAt(grid, x, y, -b)) continue;
        const bool isWide = IsLevel(grid, x, y, a) && IsLevel(grid, x, y, b) && IsLevel(grid, x, y, a + b);
        corners.push_back({grid.Center(x, y) - (a + b) * half, a, b, wall->height, isWide});
      }
    }
  }
  return corners;
}

}  // namespace rooms
