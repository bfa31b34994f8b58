#pragma once
#include <ranges>
#include <vector>

#include "engine/core/Record.h"
#include "game/world/rooms/Cell.h"

namespace world {

// The shape of a stair, and of the edge where a floor ends above another.
enum class BarrierType { Straight, Inner, Outer };

struct StairInfo {
  // Spawned: its steps are in the mesh. Bridge: no stair, but a floor that rises in an arch.
  enum class State { NoStair, UnSpawned, Spawned, Bridge };

  BarrierType type{};
  engine::Vector2 direction;  // the way up; diagonal on a corner
  State state{};
  float height = 0;  // of its lower end

  bool IsStair() const { return state == State::UnSpawned || state == State::Spawned; }
  bool IsCorner() const;
  MEMBERS(type, direction, state, height)
};

// The cells of a room in its own frame, that of rotation 0: what is wall, floor or stair, and how high one stands.
// Cells go row by row from the south, from west to east.
struct RoomGrid {
  static constexpr int BlueprintCellSize = 3;  // units a cell
  static constexpr float FloorStep = 1;        // units a floor level
  static float BridgeHeight(float share);      // of the way from the bank to the middle, where the next room goes on

  int Width = 0, Height = 0;  // in cells
  std::vector<bool> wallsBlueprint;
  std::vector<int> floorBlueprint;  // the floor level; -1 where there is none: walls, stairs, nothing
  std::vector<StairInfo> stairsBlueprint;

  auto Cells() const {
    return std::views::iota(0, Width * Height) | std::views::transform([width = Width](int index) {
             return Cell{index % width, index / width};
           });
  }
  size_t Index(Cell cell) const { return static_cast<size_t>(cell.x + cell.y * Width); }
  bool Has(Cell cell) const { return cell.x >= 0 && cell.x < Width && cell.y >= 0 && cell.y < Height; }
  bool IsOnBorder(Cell cell) const;
  bool IsWall(Cell cell) const { return !Has(cell) || wallsBlueprint[Index(cell)]; }  // all that lies outside, too
  int FloorAt(Cell cell) const { return Has(cell) ? floorBlueprint[Index(cell)] : -1; }
  StairInfo& StairAt(Cell cell) { return stairsBlueprint[Index(cell)]; }
  const StairInfo& StairAt(Cell cell) const { return stairsBlueprint[Index(cell)]; }

  engine::Vector2 Size() const;    // in units
  engine::Vector2 Offset() const;  // the centre of cell (0, 0)
  engine::Vector2 Center(Cell cell) const;
  Cell CellAt(engine::Vector2 position) const;  // may lie outside

  // The height of the ground, without asking physics. Points outside get that of the edge towards the room's centre.
  // With flat stairs a stair is as high as its lower end, and a bridge as its banks.
  float GetHeightAtLocalPosition(engine::Vector2 position, bool flatStairs = false) const;

  // Whether the floor ends between a cell and the next one on a side: at another floor, or along the side of a stair.
  // Nobody walks over such an edge.
  bool IsCliff(Cell cell, Direction side) const;

  MEMBERS(Width, Height, wallsBlueprint, floorBlueprint, stairsBlueprint)
};

}  // namespace world
