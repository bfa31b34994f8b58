#include "tools/rooms/Scan.h"

#include <functional>
#include <set>

#include "tools/rooms/Stairs.h"

namespace rooms {

using world::RoomGrid;
using world::Side;

namespace {

int FloorAt(const RoomGrid& grid, int x, int y) {
  return grid.floorBlueprint[static_cast<size_t>(grid.Index(x, y))];
}

// The lowest level drawn is 0, the next one 1, whatever their digits.
void RenumberFloors(RoomGrid& grid) {
  std::set<int> levels(grid.floorBlueprint.begin(), grid.floorBlueprint.end());
  levels.erase(-1);
  for (int& floor : grid.floorBlueprint) {
    if (floor >= 0) floor = static_cast<int>(std::distance(levels.begin(), levels.find(floor)));
  }
}

RoomGrid Decode(const Blueprint& blueprint) {
  RoomGrid grid;
  grid.Width = blueprint.Width();
  grid.Height = blueprint.Height();
  for (int y = 0; y < grid.Height; ++y) {
    for (int x = 0; x < grid.Width; ++x) {
      const char cell = blueprint.At(x, y);
      grid.wallsBlueprint.push_back(cell == '#');
      grid.floorBlueprint.push_back(cell >= '0' && cell <= '9' ? cell - '0' : -1);
      grid.stairsBlueprint.emplace_back();
      if (cell == '/') grid.stairsBlueprint.back().state = world::StairInfo::State::UnSpawned;
    }
  }
  RenumberFloors(grid);
  return grid;
}

// The cells of one side of the border, from west to east or from south to north.
std::vector<std::pair<int, int>> BorderOf(const RoomGrid& grid, Side side) {
  std::vector<std::pair<int, int>> cells;
  const bool alongX = side == Side::North || side == Side::South;
  const int length = alongX ? grid.Width : grid.Height;
  for (int i = 0; i < length; ++i) {
    if (alongX) cells.emplace_back(i, side == Side::North ? grid.Height - 1 : 0);
    if (!alongX) cells.emplace_back(side == Side::East ? grid.Width - 1 : 0, i);
  }
  return cells;
}

// An opening is two cells wide and level.
void CheckOpenings(const Blueprint& blueprint, const RoomGrid& grid, Side side) {
  int width = 0, level = -1;
  for (auto [x, y] : BorderOf(grid, side)) {
    const int floor = FloorAt(grid, x, y);
    if (grid.stairsBlueprint[static_cast<size_t>(grid.Index(x, y))].IsStair())
      blueprint.FailAt(x, y, "expected no stair on the border");
    if (floor >= 0 && width > 0 && floor != level)
      blueprint.FailAt(x, y, fmt::format("Door floors at different heights at {}:{}.", x, y));
    if (floor < 0 && width > 0 && width != 2)
      blueprint.FailAt(
          x, y, fmt::format("Door is too {} at {}:{}. It must be 2 cells wide.", width < 2 ? "narrow" : "wide", x, y));
    width = floor < 0 ? 0 : width + 1;
    level = floor;
  }
}

// Floors that meet are at most one level apart, or nobody could see why the way ends there.
void CheckLevels(const Blueprint& blueprint, const RoomGrid& grid) {
  for (int y = 0; y < grid.Height; ++y) {
    for (int x = 0; x < grid.Width; ++x) {
      const int floor = FloorAt(grid, x, y);
      for (auto [nextX, nextY] : {std::pair(x + 1, y), std::pair(x, y + 1)}) {
        const int next = grid.Has(nextX, nextY) ? FloorAt(grid, nextX, nextY) : -1;
        if (floor >= 0 && next >= 0 && std::abs(floor - next) > 1)
          blueprint.FailAt(x, y, "expected floors that meet to be at most one level apart");
      }
    }
  }
}

void ValidateBlueprint(const Blueprint& blueprint, const RoomGrid& grid) {
  if (std::ranges::all_of(grid.floorBlueprint, [](int floor) { return floor < 0; }))
    blueprint.Fail(1, "No floor in room.");
  for (int x : {0, grid.Width - 1}) {
    for (int y : {0, grid.Height - 1}) {
      if (!grid.wallsBlueprint[static_cast<size_t>(grid.Index(x, y))]) blueprint.FailAt(x, y, "Something at corners.");
    }
  }
  for (Side side : {Side::South, Side::North, Side::West, Side::East}) CheckOpenings(blueprint, grid, side);
  CheckLevels(blueprint, grid);
}

template <class Value>
std::vector<CellBlock> FindBlocks(const RoomGrid& grid, const std::vector<Value>& values) {
  std::vector<bool> taken(values.size());
  const auto fits = [&](int x, int y, size_t first) {
    const size_t index = static_cast<size_t>(grid.Index(x, y));
    return !taken[index] && values[index] == values[first];
  };
  std::vector<CellBlock> blocks;
  for (size_t first = 0; first < values.size(); ++first) {
    if (taken[first]) continue;
    CellBlock block{static_cast<int>(first) % grid.Width, static_cast<int>(first) / grid.Width, 1, 1};
    const auto rowFits = [&](int y) {
      for (int x = block.x; x < block.x + block.width; ++x) {
        if (!fits(x, y, first)) return false;
      }
      return true;
    };
    while (block.x + block.width < grid.Width && fits(block.x + block.width, block.y, first)) ++block.width;
    while (block.y + block.height < grid.Height && rowFits(block.y + block.height)) ++block.height;
    for (int y = block.y; y < block.y + block.height; ++y) {
      for (int x = block.x; x < block.x + block.width; ++x) taken[static_cast<size_t>(grid.Index(x, y))] = true;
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
  return grid;
}

std::vector<world::Door> FindDoors(const RoomGrid& grid) {
  std::vector<world::Door> doors;
  for (Side side : {Side::North, Side::East, Side::South, Side::West}) {
    std::optional<engine::Vector2> middle;
    for (auto [x, y] : BorderOf(grid, side)) {
      const engine::Vector2 place = grid.Center(x, y) + world::SideToDir(side) * (RoomGrid::BlueprintCellSize / 2.0f);
      if (FloorAt(grid, x, y) >= 0) {
        middle = middle ? (*middle + place) / 2 : place;
      } else if (middle) {
        doors.push_back({*middle, grid.GetHeightAtLocalPosition(*middle), side, static_cast<int>(doors.size())});
        middle.reset();
      }
    }
  }
  return doors;
}

engine::Vector2 CellBlock::Centre(const RoomGrid& grid) const {
  return (grid.Center(x, y) + grid.Center(x + width - 1, y + height - 1)) / 2;
}
engine::Vector2 CellBlock::Size() const {
  return engine::Vector2(width, height) * RoomGrid::BlueprintCellSize;
}

std::vector<bool> LowWalls(const RoomGrid& grid) {
  std::vector<bool> isLow = grid.wallsBlueprint;
  const std::function<void(int, int)> raise = [&](int x, int y) {
    if (!grid.Has(x, y) || !isLow[static_cast<size_t>(grid.Index(x, y))]) return;
    isLow[static_cast<size_t>(grid.Index(x, y))] = false;
    for (int way : {-1, 1}) {
      raise(x + way, y);
      raise(x, y + way);
    }
  };
  for (int x = 0; x < grid.Width; ++x) {
    raise(x, 0);
    raise(x, grid.Height - 1);
  }
  for (int y = 0; y < grid.Height; ++y) {
    raise(0, y);
    raise(grid.Width - 1, y);
  }
  return isLow;
}

std::vector<int> WallNumbers(const RoomGrid& grid) {
  const std::vector<bool> isLow = LowWalls(grid);
  std::vector<int> numbers(isLow.size(), -1);
  int count = 0;
  const std::function<void(int, int)> spread = [&](int x, int y) {
    const auto index = static_cast<size_t>(grid.Index(x, y));
    if (!grid.Has(x, y) || !isLow[index] || numbers[index] >= 0) return;
    numbers[index] = count;
    for (int way : {-1, 1}) {
      spread(x + way, y);
      spread(x, y + way);
    }
  };
  for (int i = 0; i < grid.Width * grid.Height; ++i) {
    const auto index = static_cast<size_t>(i);
    if (!grid.wallsBlueprint[index] || numbers[index] >= 0) continue;
    spread(i % grid.Width, i / grid.Width);
    numbers[index] = count++;
  }
  return numbers;
}

std::vector<CellBlock> WallBlocks(const RoomGrid& grid) {
  auto blocks = FindBlocks(grid, grid.wallsBlueprint);
  std::erase_if(blocks, [&](const CellBlock& block) {
    return !grid.wallsBlueprint[static_cast<size_t>(grid.Index(block.x, block.y))];
  });
  return blocks;
}

std::vector<CellBlock> FloorBlocks(const RoomGrid& grid) {
  auto blocks = FindBlocks(grid, grid.floorBlueprint);
  std::erase_if(blocks, [&](const CellBlock& block) { return FloorAt(grid, block.x, block.y) < 0; });
  return blocks;
}

}  // namespace rooms
