#pragma once
#include <ranges>
#include <vector>

#include "engine/core/Record.h"
#include "game/world/rooms/Cell.h"
#include "game/world/rooms/StairInfo.h"

namespace world {

// The cells of a room. A run can place a room in four rotations, but its grid always has the cells as they were drawn,
// with north at the top. This is what the lists below have for each kind of cell:
//
//               walls    floors             stairs
//   flat floor  false    its level          State::None
//   bridge      false    level of its bank  State::Bridge
//   stair       false    -1                 State::Stair
//   wall        true     -1                 State::None
//   empty       false    -1                 State::None
struct RoomGrid {
  static constexpr int cellSize = 3;     // units
  static constexpr float floorStep = 1;  // units per floor level

  int Width = 0, Height = 0;  // in cells

  // One entry for each cell: row by row from the south, each row from west to east.
  std::vector<bool> walls;
  std::vector<int> floors;
  std::vector<StairInfo> stairs;

  auto Cells() const {
    return std::views::iota(0, Width * Height) |
           std::views::transform([width = Width](int index) { return Cell{index % width, index / width}; });
  }
  size_t Index(Cell cell) const { return static_cast<size_t>(cell.x + cell.y * Width); }
  bool Has(Cell cell) const { return cell.x >= 0 && cell.x < Width && cell.y >= 0 && cell.y < Height; }
  bool IsOnBorder(Cell cell) const;
  bool IsWall(Cell cell) const { return !Has(cell) || walls[Index(cell)]; }  // also true outside the grid
  int FloorAt(Cell cell) const { return Has(cell) ? floors[Index(cell)] : -1; }
  StairInfo& StairAt(Cell cell) { return stairs[Index(cell)]; }
  const StairInfo& StairAt(Cell cell) const { return stairs[Index(cell)]; }

  engine::Vector2 Size() const;    // in units
  engine::Vector2 Offset() const;  // centre of cell (0, 0)
  engine::Vector2 Center(Cell cell) const;
  Cell CellAt(engine::Vector2 position) const;  // may be outside the grid

  // The height of the ground. A position outside the room is first moved towards the centre, up to the edge. With
  // `flatStairs`, a stair is as high as its lower end, and a bridge as high as its bank.
  float GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs = false) const;

  // Whether there is a cliff between a cell and its neighbour on this side. Nobody can walk across it, because one
  // floor is higher than the other, or because a stair would have to be climbed from its left or right. Walls aren't
  // cliffs.
  bool IsCliff(Cell cell, Direction side) const;

  MEMBERS(Width, Height, walls, floors, stairs)
};

}  // namespace world
