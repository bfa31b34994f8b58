/*
 * Works out the shape, direction and base height of each stair cell from the floors around it. One
 * pass over the grid finds the corners, a second one handles the straight stairs, and both write
 * into the grid they were given. A stair that doesn't fit its surroundings ends the work with an
 * exception.
 */
#include "tools/rooms/Stairs.h"

namespace rooms {

using engine::Vector2;
using world::BarrierType;
using world::Cell;
using world::Direction;
using world::RoomGrid;
using world::StairInfo;

namespace {

class StairBuilder {
 public:
  StairBuilder(const Blueprint& blueprint, RoomGrid& grid) : blueprint(blueprint), grid(grid) {}

  void Build() {
    for (const Cell cell : grid.Cells()) {
      for (int turn = 0; turn < 4 && IsStair(cell); ++turn) FindCorner(cell, turn);
    }
    // Corners have to be known by now. A corner cell has stairs instead of floors on two adjacent
    // sides, so FinishStraight would reject it.
    for (const Cell cell : grid.Cells()) {
      if (IsStair(cell)) FinishStraight(cell);
    }
  }

 private:
  bool IsStair(Cell cell) const { return grid.StairAt(cell).IsStair(); }  // never true on the border

  // If three stair cells meet at a right angle, the middle one turns the corner. It is concave if the floor enclosed by
  // them is the lower one.
  void FindCorner(Cell cell, int turn) {
    const auto towards = [&](Direction direction) { return cell.Towards(Turned(direction, turn)); };
    StairInfo &left = grid.StairAt(towards(Direction::West)), &below = grid.StairAt(towards(Direction::South));
    if (!left.IsStair() || !below.IsStair()) return;

    const int outside = grid.FloorAt(towards(Direction::NorthEast));
    const int enclosed = grid.FloorAt(towards(Direction::SouthWest));
    // minmax returns references, so both levels must be named variables that outlive this line.
    // With 0 enclosed and 1 outside, the corner is concave and leads up to the outside from level
    // 0.
    const auto [low, high] = std::minmax(enclosed, outside);
    if (low < 0 || high != low + 1) FailAt(cell);
    const bool isConcave = enclosed < outside;
    grid.StairAt(cell) = {isConcave ? BarrierType::Concave : BarrierType::Convex,
                          ToVector(Turned(isConcave ? Direction::NorthEast : Direction::SouthWest, turn)),
                          StairInfo::State::StairToBuild, RoomGrid::floorStep * static_cast<float>(low)};
    if (!isConcave) left.state = below.state = StairInfo::State::Stair;  // the corner's steps cover them
  }

  void FinishStraight(Cell cell) {
    StairInfo& stair = grid.StairAt(cell);
    if (stair.IsCorner()) return;
    const auto floorTowards = [&](Direction side) { return grid.FloorAt(cell.Towards(side)); };
    const int left = floorTowards(Direction::West), right = floorTowards(Direction::East);
    const int below = floorTowards(Direction::South), above = floorTowards(Direction::North);
    // A wall or another stair beside the cell means that it leads north or south, and so do equal
    // floors on both sides. Only two different floors to the west and east make it lead along x: 0
    // and 1 give east, from level 0.
    const bool alongY = left == -1 || right == -1 || left == right;
    const int first = alongY ? below : left, second = alongY ? above : right;
    // The signs are tested separately because -1 and 0 also differ by one.
    if (first < 0 || second < 0 || std::abs(first - second) != 1) FailAt(cell);

    stair.type = BarrierType::Straight;
    stair.direction = (alongY ? Vector2(0, 1) : Vector2(1, 0)) * (second > first ? 1.0f : -1.0f);
    stair.height = RoomGrid::floorStep * static_cast<float>(std::min(first, second));
  }

  [[noreturn]] void FailAt(Cell cell) const {
    blueprint.FailAt(cell, "expected the stair to connect two floors that are one level apart");
  }

  const Blueprint& blueprint;
  RoomGrid& grid;
};

}  // namespace

void BuildStairs(const Blueprint& blueprint, RoomGrid& grid) {
  StairBuilder(blueprint, grid).Build();
}

}  // namespace rooms
