/*
 * Draws small rooms as text, scans them into grids and checks what is derived from those: floor
 * heights, the blocks and numbers of walls, and the shape of stairs. Rows are written from north
 * to south, but y grows to the north, so {1, 1} is the second character of the second row from the
 * bottom. '#' is a wall, a digit is a floor and '/' is a stair.
 */
#include "tools/rooms/Scan.h"

using engine::Vector2;
using world::BarrierType;
using world::RoomGrid;

namespace {

// Cell {0, 0} is at the beginning of the last row.
RoomGrid Scanned(std::vector<std::string> rows) {
  return rooms::ScanBlueprint({.file = "hall.txt", .rows = std::move(rows)});
}

}  // namespace

TEST(ScanTest, FloorsAreNumberedFromTheLowestOne) {
  // Digits give only the order of the floors. 4 is the lowest, so it becomes 0, and 9 is the third
  // one in use, so it becomes 2 and not 9 - 4 = 5.
  const RoomGrid grid = Scanned({"####", "#79#", "#47#", "####"});
  EXPECT_EQ(grid.FloorAt({1, 1}), 0);
  EXPECT_EQ(grid.FloorAt({2, 2}), 2);
}

TEST(ScanTest, WallsAreCoveredByFewBlocks) {
  constexpr float cell = RoomGrid::cellSize;
  const RoomGrid grid = Scanned({"#####", "#000#", "#000#", "#####"});
  const auto walls = rooms::WallBlocks(grid);
  ASSERT_EQ(walls.size(), 4u) << "south, west, east, and the rest of the north side";
  // Positions are relative to the middle of the room, so the lowest of 4 rows has its centre 1.5
  // cells south of it.
  EXPECT_EQ(walls[0].Centre(grid), Vector2(0, -1.5f * cell));
  EXPECT_EQ(walls[0].Size(), Vector2(5 * cell, cell));
  // The blocks in the west and east already cover the corners, which leaves 5 - 2 cells.
  EXPECT_EQ(walls[3].Size(), Vector2(3 * cell, cell));
  EXPECT_EQ(rooms::FloorBlocks(grid).size(), 1u);
}

TEST(ScanTest, OnlyFreestandingWallsAreLow) {
  // The single wall cell near the top touches the north side, so it is not freestanding. The pair
  // in the middle has floor all around it.
  const RoomGrid grid = Scanned({"######", "#00#0#", "#0000#", "#0##0#", "#0000#", "######"});
  const std::vector<bool> isLow = rooms::LowWalls(grid);
  EXPECT_EQ(std::ranges::count(isLow, true), 2);
  EXPECT_TRUE(isLow[grid.Index({2, 2})]);
  EXPECT_TRUE(isLow[grid.Index({3, 2})]);
}

TEST(ScanTest, LowWallHasOneNumberAndHighWallsOnePerCell) {
  const RoomGrid grid = Scanned({"#####", "#000#", "#0#0#", "#0#0#", "#000#", "#####"});
  const std::vector<int> numbers = rooms::WallNumbers(grid);
  const auto at = [&](int x, int y) { return numbers[grid.Index({x, y})]; };
  EXPECT_EQ(at(2, 2), at(2, 3));
  EXPECT_NE(at(0, 2), at(0, 3));
  EXPECT_EQ(at(1, 1), -1);
  // Numbers start at 0, so the border takes 0 to 17 and the low wall 18.
  EXPECT_EQ(std::ranges::max(numbers), 18) << "18 cells around the room, one wall in it";
}

TEST(ScanTest, StairsLeadFromTheLowerFloorToTheHigherOne) {
  const struct {
    const char* why;
    std::vector<std::string> rows;
    BarrierType shape;
    Vector2 direction;
  } cases[] = {
      {"north", {"#####", "#111#", "##/##", "#000#", "#####"}, BarrierType::Straight, {0, 1}},
      {"south", {"#####", "#000#", "##/##", "#111#", "#####"}, BarrierType::Straight, {0, -1}},
      {"west", {"#####", "#100#", "#1/0#", "#100#", "#####"}, BarrierType::Straight, {-1, 0}},
      {"around a corner of the lower floor",
       {"#####", "#111#", "#//1#", "#0/1#", "#####"},
       BarrierType::Concave,
       {1, 1}},
      {"around a corner of the higher floor",
       {"#####", "#000#", "#//0#", "#1/0#", "#####"},
       BarrierType::Convex,
       {-1, -1}},
  };
  for (const auto& c : cases) {
    const RoomGrid grid = Scanned(c.rows);
    const world::StairInfo& stair = grid.StairAt({2, 2});
    EXPECT_EQ(stair.type, c.shape) << c.why;
    EXPECT_EQ(stair.direction, c.direction) << c.why;
    // This is the height of the lower floor, whichever side of the stair it is on.
    EXPECT_EQ(stair.height, 0) << c.why;
  }
}
