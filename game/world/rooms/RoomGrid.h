#pragma once
#include <ranges>
#include <vector>

#include "engine/core/Record.h"
#include "game/world/rooms/Cell.h"

namespace world {

// The shape of a stair, a wall or a cliff (the edge of a floor above a lower one). This is what it means for a stair,
// seen from above:
//
//   Straight    Concave   Convex
//    1 1 1      1 1 1     0 0 0      S  the cell with this shape
//    / S /      / S 1     / S 0      /  other cells of the same stair
//    0 0 0      0 / 1     1 / 0      0  lower floor
//                                    1  upper floor
enum class BarrierType { Straight, Concave, Convex };

// The stair or bridge in a cell, if there is one.
struct StairInfo {
  enum class State {
    None,
    StairToBuild,  // only while tools/rooms builds the room: a stair whose steps aren't in the room's model yet
    Stair,
    Bridge  // rises in an arch, from its bank to the edge of the room. There, the other half begins in the next room
  };

  BarrierType type{};
  engine::Vector2 direction;  // uphill; diagonal at a corner
  State state{};
  float height = 0;  // of the lower end

  bool IsStair() const { return state == State::StairToBuild || state == State::Stair; }
  bool IsCorner() const { return type != BarrierType::Straight; }
  MEMBERS(type, direction, state, height)
};

// The cells of a room, in the frame of rotation 0. Each is a wall, a floor, a stair, a bridge, or empty.
struct RoomGrid {
  static constexpr int CellSize = 3;     // units
  static constexpr float FloorStep = 1;  // units per floor level
  // How far a bridge is above its bank. `share` is 0 at the bank and 1 at the edge of the room.
  static float BridgeHeight(float share);

  int Width = 0, Height = 0;  // in cells

  // One entry for each cell: row by row from the south, each row from west to east.
  std::vector<bool> walls;
  std::vector<int> floors;  // floor level, also below a bridge; -1 for walls, stairs and empty cells
  std::vector<StairInfo> stairs;

  auto Cells() const {
    return std::views::iota(0, Width * Height) | std::views::transform([width = Width](int index) {
             return Cell{index % width, index / width};
           });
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

  // The height of the ground. A position outside the room has the height of the edge between it and the centre. With
  // `flatStairs`, stairs are as high as their lower end, and bridges as high as their banks.
  float GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs = false) const;

  // Whether nobody can walk from a cell to its neighbour, because one floor is higher than the other, or because there
  // is the side of a stair.
  bool IsCliff(Cell cell, Direction side) const;

  MEMBERS(Width, Height, walls, floors, stairs)
};

}  // namespace world
