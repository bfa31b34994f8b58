#pragma once
#include <ranges>
#include <vector>

#include "engine/core/Record.h"
#include "game/world/rooms/Cell.h"

namespace world {

// The shape of a wall, a stair or a cliff, which is the edge of a floor above a lower one. It is straight, or one of
// two kinds of corners. Stonework.h and StoneFloor.h show what they look like.
enum class BarrierType { Straight, Inner, Outer };

// What a cell has instead of a flat floor.
struct StairInfo {
  enum class State {
    NoStair,
    UnSpawned,  // a stair without steps: tools/rooms hasn't added them to the model yet. Never in a finished room
    Spawned,    // a stair
    Bridge      // a floor that rises in an arch, from the bank to the edge of the room, where the next room begins
  };

  BarrierType type{};         // Inner: the upper floor is on two sides of the corner. Outer: the lower one is
  engine::Vector2 direction;  // uphill; diagonal at a corner
  State state{};
  float height = 0;  // of the lower end

  bool IsStair() const { return state == State::UnSpawned || state == State::Spawned; }
  bool IsCorner() const { return type != BarrierType::Straight; }
  MEMBERS(type, direction, state, height)
};

// The cells of a room, in the frame of rotation 0: which ones are wall, floor or stair, and how high the ground is.
// They are stored row by row from the south, each row from west to east.
struct RoomGrid {
  static constexpr int BlueprintCellSize = 3;  // units per cell
  static constexpr float FloorStep = 1;        // units per floor level
  // How far a bridge is above its bank. `share` is 0 at the bank and 1 in the middle of the bridge.
  static float BridgeHeight(float share);

  int Width = 0, Height = 0;  // in cells
  std::vector<bool> wallsBlueprint;
  std::vector<int> floorBlueprint;  // floor level; -1 for walls, stairs and empty cells
  std::vector<StairInfo> stairsBlueprint;

  auto Cells() const {
    return std::views::iota(0, Width * Height) | std::views::transform([width = Width](int index) {
             return Cell{index % width, index / width};
           });
  }
  size_t Index(Cell cell) const { return static_cast<size_t>(cell.x + cell.y * Width); }
  bool Has(Cell cell) const { return cell.x >= 0 && cell.x < Width && cell.y >= 0 && cell.y < Height; }
  bool IsOnBorder(Cell cell) const;
  bool IsWall(Cell cell) const { return !Has(cell) || wallsBlueprint[Index(cell)]; }  // also true outside the grid
  int FloorAt(Cell cell) const { return Has(cell) ? floorBlueprint[Index(cell)] : -1; }
  StairInfo& StairAt(Cell cell) { return stairsBlueprint[Index(cell)]; }
  const StairInfo& StairAt(Cell cell) const { return stairsBlueprint[Index(cell)]; }

  engine::Vector2 Size() const;    // in units
  engine::Vector2 Offset() const;  // centre of cell (0, 0)
  engine::Vector2 Center(Cell cell) const;
  Cell CellAt(engine::Vector2 position) const;  // may be outside the grid

  // The height of the ground. For a position outside the room, it is that of the nearest point on the way to the
  // centre. With `flatStairs`, stairs are as high as their lower end, and bridges as high as their banks.
  float GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs = false) const;

  // Whether there is a step between a cell and its neighbour that nobody can walk across: one floor is higher than the
  // other, or it is beside a stair.
  bool IsCliff(Cell cell, Direction side) const;

  MEMBERS(Width, Height, wallsBlueprint, floorBlueprint, stairsBlueprint)
};

}  // namespace world
