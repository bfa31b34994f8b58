#pragma once
#include "tools/rooms/Blueprint.h"

namespace rooms {

// The cells of a drawing, with its stairs. What no room can be like is an error at its place in the drawing.
world::RoomGrid ScanBlueprint(const Blueprint& blueprint);

// The openings in the border, in the order north, east, south, west.
std::vector<world::Door> FindDoors(const world::RoomGrid& grid);

// Neighbouring cells that are alike, as few rectangles as a simple search finds.
struct CellBlock {
  world::Cell first;  // the lower left one
  int width = 1, height = 1;
  engine::Vector2 Centre(const world::RoomGrid& grid) const;
  engine::Vector2 Size() const;
};
// For each cell whether a wall stands there that no other joins to the sides of the room: one looks over it.
std::vector<bool> LowWalls(const world::RoomGrid& grid);
constexpr float lowWallDepth = 1.94f;   // its lower three courses lie in the ground
constexpr float lowWallHeight = 2.25f;  // of the rock on it, above the floor

// Each cell of a wall has its number from 0 on. The cells of a low one share theirs: it sinks as a whole. -1 for what
// is no wall.
std::vector<int> WallNumbers(const world::RoomGrid& grid);
// The part of the room's mesh that sinks with it. The first one is the floor.
constexpr uint16_t PartOfWall(int number) {
  return static_cast<uint16_t>(1 + number);
}

std::vector<CellBlock> WallBlocks(const world::RoomGrid& grid);
std::vector<CellBlock> FloorBlocks(const world::RoomGrid& grid);  // each on one level

}  // namespace rooms
