/*
 * Turns a drawing into a RoomGrid and derives doors, blocks and wall numbers from it.
 * ScanBlueprint decodes the letters, validates the result and only then adds stairs and bridges,
 * since those steps count on a border without stairs and on renumbered levels. The other public
 * functions read a finished grid, and FindDoors also counts on walled corners and on doors two
 * cells wide. Vectors with one value per cell are addressed with grid.Index.
 */
#include "tools/rooms/Scan.h"

#include <functional>
#include <set>

#include "game/config/DungeonThemes.h"
#include "tools/rooms/Stairs.h"

namespace rooms {

using world::Cell;
using world::Direction;
using world::RoomGrid;
using world::Side;

namespace {

// The flood fills below step in these four directions, so walls that touch only diagonally count
// as separate.
constexpr Direction sides[] = {Direction::North, Direction::East, Direction::South, Direction::West};

// Renumbers the levels without gaps, starting at 0, whichever digits were used in the drawing.
void RenumberFloors(RoomGrid& grid) {
  std::set<int> levels(grid.floors.begin(), grid.floors.end());
  // -1 marks cells without floor. Left in, it would take place 0, and the digits 2, 3 and 5 would
  // become 1, 2 and 3 instead of 0, 1 and 2.
  levels.erase(-1);
  for (int& floor : grid.floors) {
    if (floor >= 0) floor = static_cast<int>(std::distance(levels.begin(), levels.find(floor)));
  }
}

RoomGrid Decode(const Blueprint& blueprint) {
  RoomGrid grid;
  grid.Width = blueprint.Width();
  grid.Height = blueprint.Height();
  for (const Cell cell : grid.Cells()) {
    const char letter = blueprint.At(cell);
    grid.walls.push_back(letter == '#');
    // Walls, stairs and other letters get -1, so a stair has no level of its own. The level check
    // and the stair builder rely on that.
    grid.floors.push_back(letter >= '0' && letter <= '9' ? letter - '0' : -1);
    grid.stairs.emplace_back();
    if (letter == '/') grid.stairs.back().state = world::StairInfo::State::StairToBuild;
  }
  RenumberFloors(grid);
  return grid;
}

// The cells on one side of the border, from west to east or from south to north.
std::vector<Cell> BorderOf(const RoomGrid& grid, Side side) {
  std::vector<Cell> cells;
  const bool alongX = side == Side::North || side == Side::South;
  const int length = alongX ? grid.Width : grid.Height;
  for (int i = 0; i < length; ++i) {
    if (alongX) cells.push_back({i, side == Side::North ? grid.Height - 1 : 0});
    if (!alongX) cells.push_back({side == Side::East ? grid.Width - 1 : 0, i});
  }
  return cells;
}

// Openings must be two cells wide and level.
void CheckOpenings(const Blueprint& blueprint, const RoomGrid& grid, Side side) {
  // Counts the floor cells of the current opening and remembers the level of the previous cell.
  // Levels -1, 0, 0, -1 take the width through 0, 1 and 2; at the last cell it is compared with 2
  // and reset. An opening is judged at the first cell after it, so the border has to end with a
  // wall, which the corner check ensures beforehand.
  int width = 0, level = -1;
  for (const Cell cell : BorderOf(grid, side)) {
    const int floor = grid.FloorAt(cell);
    // StairBuilder looks at the neighbours of a stair without asking whether they are in the grid.
    // That works because stairs stay off the border.
    if (grid.StairAt(cell).IsStair()) blueprint.FailAt(cell, "expected no stair on the border");
    if (floor >= 0 && width > 0 && floor != level)
      blueprint.FailAt(cell, fmt::format("Door floors at different heights at {}:{}.", cell.x, cell.y));
    if (floor < 0 && width > 0 && width != 2)
      blueprint.FailAt(cell, fmt::format("Door is too {} at {}:{}. It must be 2 cells wide.",
                                         width < 2 ? "narrow" : "wide", cell.x, cell.y));
    width = floor < 0 ? 0 : width + 1;
    level = floor;
  }
}

// Adjacent floors may be at most one level apart; otherwise players couldn't see why the path ends there.
void CheckLevels(const Blueprint& blueprint, const RoomGrid& grid) {
  for (const Cell cell : grid.Cells()) {
    const int floor = grid.FloorAt(cell);
    // Two directions are enough: the pairs to the west and south are compared when those
    // neighbours have their turn.
    for (Direction side : {Direction::East, Direction::North}) {
      const int next = grid.FloorAt(cell.Towards(side));
      if (floor >= 0 && next >= 0 && std::abs(floor - next) > 1)
        blueprint.FailAt(cell, "expected adjacent floors to be at most one level apart");
    }
  }
}

void ValidateBlueprint(const Blueprint& blueprint, const RoomGrid& grid) {
  if (std::ranges::all_of(grid.floors, [](int floor) { return floor < 0; })) blueprint.Fail(1, "No floor in room.");
  for (int x : {0, grid.Width - 1}) {
    for (int y : {0, grid.Height - 1}) {
      if (!grid.IsWall({x, y})) blueprint.FailAt({x, y}, "Something at corners.");
    }
  }
  for (Side side : {Side::South, Side::North, Side::West, Side::East}) CheckOpenings(blueprint, grid, side);
  CheckLevels(blueprint, grid);
}

// Rooms surrounded by a river are entered over bridges. These start on the lowest floor, because the water is equally
// high everywhere.
void BuildBridges(const Blueprint& blueprint, RoomGrid& grid) {
  for (Side side : {Side::North, Side::East, Side::South, Side::West}) {
    for (const Cell cell : BorderOf(grid, side)) {
      // Level 0 is the lowest because RenumberFloors starts there. Walls have -1 and pass both
      // tests untouched.
      if (grid.FloorAt(cell) > 0) blueprint.FailAt(cell, "expected a bridge on the lowest floor");
      if (grid.FloorAt(cell) == 0)
        grid.StairAt(cell) = {.direction = world::SideToDir(side), .state = world::StairInfo::State::Bridge};
    }
  }
}

template <class Value>
std::vector<CellBlock> FindBlocks(const RoomGrid& grid, const std::vector<Value>& values) {
  // Grows a block from each cell that isn't taken yet, first east while the value stays the same,
  // then north by whole rows. Three cells with a fourth above the left one give a block of 3 x 1
  // and one of 1 x 1.
  std::vector<bool> taken(values.size());
  std::vector<CellBlock> blocks;
  for (const Cell first : grid.Cells()) {
    if (taken[grid.Index(first)]) continue;
    const auto fits = [&](Cell cell) {
      return grid.Has(cell) && !taken[grid.Index(cell)] && values[grid.Index(cell)] == values[grid.Index(first)];
    };
    CellBlock block{first};
    const auto rowFits = [&](int y) {
      for (int x = first.x; x < first.x + block.width; ++x) {
        if (!fits({x, y})) return false;
      }
      return true;
    };
    while (fits({first.x + block.width, first.y})) ++block.width;
    while (rowFits(first.y + block.height)) ++block.height;
    // Taken cells don't fit into later blocks, so each cell ends up in exactly one.
    for (int y = first.y; y < first.y + block.height; ++y) {
      for (int x = first.x; x < first.x + block.width; ++x) taken[grid.Index({x, y})] = true;
    }
    blocks.push_back(block);
  }
  return blocks;
}

}  // namespace

RoomGrid ScanBlueprint(const Blueprint& blueprint) {
  RoomGrid grid = Decode(blueprint);
  ValidateBlueprint(blueprint, grid);
  BuildStairs(blueprint, grid);
  if (config::HasRivers(blueprint.theme)) BuildBridges(blueprint, grid);
  return grid;
}

std::vector<world::Door> FindDoors(const RoomGrid& grid) {
  std::vector<world::Door> doors;
  for (Side side : {Side::North, Side::East, Side::South, Side::West}) {
    // The mean of the outer edges of the opening's cells. Averaging step by step is right for two
    // cells: 4 and 6 give 5. A third at 8 would give 6.5 instead of 6.
    std::optional<engine::Vector2> middle;
    for (const Cell cell : BorderOf(grid, side)) {
      const engine::Vector2 position = grid.Center(cell) + world::SideToDir(side) * (RoomGrid::cellSize / 2.0f);
      if (grid.FloorAt(cell) >= 0) {
        middle = middle ? (*middle + position) / 2 : position;
      } else if (middle) {
        // The index is the number of doors found before this one, so it equals the door's place in
        // the result.
        doors.push_back({*middle, grid.GetHeightAtLocalPosition(*middle), side, static_cast<int>(doors.size())});
        middle.reset();
      }
    }
  }
  return doors;
}

engine::Vector2 CellBlock::Centre(const RoomGrid& grid) const {
  return (grid.Center(first) + grid.Center({first.x + width - 1, first.y + height - 1})) / 2;
}
engine::Vector2 CellBlock::Size() const {
  return engine::Vector2(width, height) * RoomGrid::cellSize;
}

std::vector<bool> LowWalls(const RoomGrid& grid) {
  std::vector<bool> isLow = grid.walls;
  // Clears a wall cell and all walls connected to it. The cell is cleared before its neighbours
  // are visited; otherwise two neighbours would call each other without end.
  const std::function<void(Cell)> markAsHigh = [&](Cell cell) {
    if (!grid.Has(cell) || !isLow[grid.Index(cell)]) return;
    isLow[grid.Index(cell)] = false;
    for (Direction side : sides) markAsHigh(cell.Towards(side));
  };
  for (const Cell cell : grid.Cells()) {
    if (grid.IsOnBorder(cell)) markAsHigh(cell);
  }
  return isLow;
}

std::vector<int> WallNumbers(const RoomGrid& grid) {
  const std::vector<bool> isLow = LowWalls(grid);
  std::vector<int> numbers(isLow.size(), -1);
  // The next free number. Two high cells, a low wall of two cells and another high cell, met in
  // that order, get 0, 1, 2, 2 and 3.
  int count = 0;
  const std::function<void(Cell)> numberLowWall = [&](Cell cell) {
    if (!grid.Has(cell) || !isLow[grid.Index(cell)] || numbers[grid.Index(cell)] >= 0) return;
    numbers[grid.Index(cell)] = count;
    for (Direction side : sides) numberLowWall(cell.Towards(side));
  };
  for (const Cell cell : grid.Cells()) {
    if (!grid.IsWall(cell) || numbers[grid.Index(cell)] >= 0) continue;
    if (isLow[grid.Index(cell)])
      numberLowWall(cell);
    else
      numbers[grid.Index(cell)] = count;
    ++count;
  }
  return numbers;
}

std::vector<CellBlock> WallBlocks(const RoomGrid& grid) {
  auto blocks = FindBlocks(grid, grid.walls);
  // All cells of a block have the same value, so the first one speaks for the rest.
  std::erase_if(blocks, [&](const CellBlock& block) { return !grid.IsWall(block.first); });
  return blocks;
}

std::vector<CellBlock> FloorBlocks(const RoomGrid& grid) {
  auto blocks = FindBlocks(grid, grid.floors);
  // Drops the stairs along with the walls, as both have level -1.
  std::erase_if(blocks, [&](const CellBlock& block) { return grid.FloorAt(block.first) < 0; });
  return blocks;
}

}  // namespace rooms
