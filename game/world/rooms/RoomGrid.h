#pragma once
#include <ranges>
#include <vector>

#include "engine/core/Record.h"
#include "game/world/rooms/Cell.h"

namespace world {

// The shape of a wall, a stair or a cliff (the edge of a floor above a lower one): straight, or one of two corners.
enum class BarrierType { Straight, Inner, Outer };

struct StairInfo {
  // UnSpawned: its steps aren't in the mesh yet, which happens only while tools/rooms builds the room. Bridge: not a
  // stair but a floor that rises in an arch.
  enum class State { NoStair, UnSpawned, Spawned, Bridge };

  BarrierType type{};
  engine::Vector2 direction;  // uphill; diagonal at a corner
  State state{};
  float height = 0;  // of the lower end

  bool IsStair() const { return state == State::UnSpawned || state == State::Spawned; }
  bool IsCorner() const;
  MEMBERS(type, direction, state, height)
};

// The cells of a room, in the frame of rotation 0: which ones are wall, floor or stair, and how high the ground is.
// They are stored row by row from the south, each row from west to east.
struct RoomGrid {
  static constexpr int BlueprintCellSize = 3;  // units per cell
  static constexpr float FloorStep = 1;        // units per floor level
  static float BridgeHeight(float share);      // share: 0 at the bank, 1 in the middle, where the next room begins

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

  // The height of the ground, without a physics query. A point outside the grid gets the height of the edge between it
  // and the centre. With `flatStairs`, stairs are as high as their lower end, and bridges as high as their banks.
  float GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs = false) const;

  // Whether there is a cliff between a cell and its neighbour on that side: a change of floor level, or the side of a
  // stair. Nobody can walk across it.
  bool IsCliff(Cell cell, Direction side) const;

  MEMBERS(Width, Height, wallsBlueprint, floorBlueprint, stairsBlueprint)
};

}  // namespace world
