#pragma once
#include <ranges>
#include <vector>

#include "engine/core/Record.h"
#include "game/world/rooms/Cell.h"

namespace world {

// Stairs, cliffs and walls are barriers: each has a lower and an upper side. A barrier is straight or goes around a
// corner. This is what the three kinds of stairs look like from above:
//
//   Straight    Concave   Convex
//    1 1 1      1 1 1     0 0 0      S  the stair
//    / S /      / S 1     / S 0      /  straight stairs beside it
//    0 0 0      0 / 1     1 / 0      0  the lower floor
//                                    1  the upper floor
enum class BarrierType { Straight, Concave, Convex };

// What a creature walks on in a cell without a flat floor: a stair or a bridge.
struct StairInfo {
  enum class State {
    None,          // The cell has a flat floor, or none at all.
    StairToBuild,  // only while tools/rooms builds the room: a stair whose steps aren't in the room's model yet
    Stair,
    Bridge,  // half of an arched bridge, which rises from the bank to the edge of the room. The next room has the rest
  };

  BarrierType type{};
  engine::Vector2 direction;  // uphill; diagonal at a corner
  State state{};
  float height = 0;  // of a stair's lower end

  bool IsStair() const { return state == State::StairToBuild || state == State::Stair; }
  bool IsBridge() const { return state == State::Bridge; }
  bool IsCorner() const { return type != BarrierType::Straight; }
  MEMBERS(type, direction, state, height)
};

// The cells of a room, in the frame of rotation 0. Each is a wall, a flat floor, a stair, a bridge, or empty.
struct RoomGrid {
  static constexpr int CellSize = 3;     // units
  static constexpr float FloorStep = 1;  // units per floor level
  // How far a bridge is above its bank. `share` is 0 at the bank and 1 at the edge of the room.
  static float BridgeHeight(float share);

  int Width = 0, Height = 0;  // in cells

  // One entry for each cell: row by row from the south, each row from west to east.
  std::vector<bool> walls;
  std::vector<int> floors;  // level of the flat floor, or of the bank of a bridge; -1 in all other cells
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

  // The height of the ground. A position outside the room is first moved towards the centre, up to the edge. With
  // `flatStairs`, a stair is as high as its lower end, and a bridge as high as its bank.
  float GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs = false) const;

  // Whether nobody can walk from a cell to its neighbour, because one floor is higher than the other, or because a
  // stair would have to be climbed from its left or right.
  bool IsCliff(Cell cell, Direction side) const;

  MEMBERS(Width, Height, walls, floors, stairs)
};

}  // namespace world
