/*
 * Checks the geometry of the room grid: how cells and directions relate, and how high the ground
 * is at a local position. The height cases share three small grids from GridWithStair, which
 * differ in the shape and direction of the stair in their middle cell.
 */
#include <gtest/gtest.h>

#include "tests/support/TestRooms.h"

using world::BarrierType;
using world::StairInfo;

namespace {

// A room of 3 × 3 cells, each 3 units wide. In the middle, at (0, 0), is a stair from height 1 to height 2.
world::RoomGrid GridWithStair(BarrierType type, engine::Vector2 direction) {
  world::RoomGrid grid = RoomFromText("stair", {"222", "112", "111"})->Grid;
  grid.floors[4] = -1;  // the stair takes its place
  grid.stairs[4] = {.type = type, .direction = direction, .state = StairInfo::State::Stair, .height = 1};
  return grid;
}

}  // namespace

TEST(RoomGridTest, CellHasEightNeighbours) {
  using world::Direction;
  const world::Cell cell{4, 7};
  const struct {
    Direction direction;
    world::Cell next, nextToTheRight;
  } cases[] = {
      {Direction::North, {4, 8}, {5, 7}},     {Direction::East, {5, 7}, {4, 6}},
      {Direction::NorthEast, {5, 8}, {5, 6}}, {Direction::South, {4, 6}, {3, 7}},
      {Direction::SouthEast, {5, 6}, {3, 6}}, {Direction::West, {3, 7}, {4, 8}},
      {Direction::NorthWest, {3, 8}, {5, 8}}, {Direction::SouthWest, {3, 6}, {3, 8}},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(cell.Towards(c.direction), c.next);
    // One turn is a quarter to the right, which is two of the eight directions: NorthEast becomes
    // SouthEast, so the cell (4, 7) leads to (5, 6). Four turns give the same direction again.
    EXPECT_EQ(cell.Towards(Turned(c.direction, 1)), c.nextToTheRight);
    EXPECT_EQ(Turned(c.direction, 4), c.direction);
  }
}

// Stairs reach the upper floor after 70% of the way, and bulge by up to 0.1 above that line.
TEST(RoomGridTest, GroundHeightFollowsFloorsAndStairs) {
  const auto straight = GridWithStair(BarrierType::Straight, {1, 0});
  const auto convex = GridWithStair(BarrierType::Convex, {1, 1});
  const auto concave = GridWithStair(BarrierType::Concave, {1, 1});
  const struct {
    const char* why;
    const world::RoomGrid& grid;
    engine::Vector2 position;
    float height;
  } cases[] = {
      {"a floor is flat", straight, {0, 2}, 2},
      {"the lower end of a stair", straight, {-1.5f, 0}, 1},
      {"its middle", straight, {0, 0}, 1.8f},
      {"the ramp bulges above the upper floor", straight, {0.9f, 0}, 2.1f},
      {"its upper end", straight, {1.4999f, 0}, 2},
      {"a corner seen from outside follows its lower side", convex, {0, -1.5f}, 1},
      {"a corner seen from inside follows its higher side", concave, {0, -1.5f}, 1.8f},
      {"a point outside has the height of the edge between it and the centre", straight, {0, 40}, 2},
      {"exactly on the edge", straight, {4.5f, 3}, 2},
  };
  for (const auto& c : cases) EXPECT_NEAR(c.grid.GetHeightAtLocalPosition(c.position), c.height, 0.001f) << c.why;
  EXPECT_EQ(straight.GetHeightAtLocalPosition({0, 0}, true), 1) << "with flat stairs";
}
