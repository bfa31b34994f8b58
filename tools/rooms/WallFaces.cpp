/*
 * Finds the wall faces and inner corners that border the floor of a room. FaceAt examines one side
 * of one cell; FindWallFaces joins its results into long faces along rows and columns, and
 * FindWallCorners looks for two of them at a right angle.
 */
#include "tools/rooms/WallFaces.h"

#include "game/world/rooms/Side.h"
#include "tools/rooms/Scan.h"

namespace rooms {

using world::Cell;
using world::Direction;
using world::RoomGrid;

namespace {

// The wall face on that side of a floor cell, if there is one.
std::optional<WallFace> FaceAt(const RoomGrid& grid, Cell cell, Direction side) {
  const Cell wall = cell.Towards(side);
  // A door cell has a neighbour outside the grid, so Has must come before IsWall.
  if (grid.FloorAt(cell) < 0 || !grid.Has(wall) || !grid.IsWall(wall)) return {};

  const float half = RoomGrid::cellSize / 2.0f;
  // The absolute values make the face run east or north whichever side the wall is on.
  // FindWallFaces can therefore lengthen a face by moving its end.
  const engine::Vector2 towardsWall = ToVector(side), along{std::abs(towardsWall.y), std::abs(towardsWall.x)};
  const engine::Vector2 middle = grid.Center(cell) + towardsWall * half;
  return WallFace{.begin = middle - along * half,
                  .end = middle + along * half,
                  .inwards = -towardsWall,
                  .height = grid.GetHeightAtLocalPosition(grid.Center(cell)),
                  .isInDoor = grid.IsOnBorder(cell)};
}

}  // namespace

engine::Vector2 WallFace::Nearest(engine::Vector2 position) const {
  // Projects onto the face and stays within it: on a face of length 4, an offset of 6 becomes 4
  // and -1 becomes 0.
  return At(engine::Clamp(Dot(position - begin, engine::Normalized(end - begin)), 0, Length()));
}

std::vector<WallFace> FindWallFaces(const RoomGrid& grid) {
  std::vector<WallFace> faces;
  const std::vector<bool> isLow = LowWalls(grid);
  const auto addFaces = [&](Direction side, int length, auto cell) {
    // Starts anew for each row or column; otherwise a face could be joined to the last one of
    // another row.
    bool continues = false;
    for (int i = 0; i < length; ++i) {
      const auto face = FaceAt(grid, cell(i), side);
      // Being low needn't be compared: the walls behind neighbouring cells touch, so LowWalls
      // treats them alike.
      if (face && continues && faces.back().height == face->height && faces.back().isInDoor == face->isInDoor) {
        faces.back().end = face->end;
      } else if (face) {
        faces.push_back(*face);
        faces.back().isLow = isLow[grid.Index(cell(i).Towards(side))];
      }
      continues = face.has_value();
    }
  };
  for (int y = 0; y < grid.Height; ++y) {
    for (Direction side : {Direction::North, Direction::South})
      addFaces(side, grid.Width, [y](int x) { return Cell{x, y}; });
  }
  for (int x = 0; x < grid.Width; ++x) {
    for (Direction side : {Direction::East, Direction::West})
      addFaces(side, grid.Height, [x](int y) { return Cell{x, y}; });
  }
  return faces;
}

std::vector<WallCorner> FindWallCorners(const RoomGrid& grid) {
  std::vector<WallCorner> corners;
  const float half = RoomGrid::cellSize / 2.0f;
  for (const Cell cell : grid.Cells()) {
    // Without a turn, the walls are to the west and south and the corner is the cell's lower left.
    // A cell with walls on three sides yields two corners.
    for (int turn = 0; turn < 4; ++turn) {
      const auto wall = FaceAt(grid, cell, Turned(Direction::West, turn));
      if (!wall || wall->isInDoor || !FaceAt(grid, cell, Turned(Direction::South, turn))) continue;
      const auto isLevel = [&](Direction side) {
        return grid.FloorAt(cell.Towards(Turned(side, turn))) == grid.FloorAt(cell);
      };
      const bool isWide = isLevel(Direction::East) && isLevel(Direction::North) && isLevel(Direction::NorthEast);
      const engine::Vector2 a = world::Turned({1, 0}, turn), b = world::Turned({0, 1}, turn);
      corners.push_back({grid.Center(cell) - (a + b) * half, a, b, wall->height, isWide});
    }
  }
  return corners;
}

}  // namespace rooms
