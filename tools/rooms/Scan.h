#pragma once
#include "tools/rooms/Blueprint.h"

namespace rooms {

// Converts a drawing to cells, including its stairs. If a room can't look like that, throws with the position in the
// drawing.
world::RoomGrid ScanBlueprint(const Blueprint& blueprint);

// The openings in the border, in the order north, east, south, west.
std::vector<world::Door> FindDoors(const world::RoomGrid& grid);

// A rectangle of identical cells. A simple search divides the room into as few of them as it can.
struct CellBlock {
  world::Cell first;  // lower left
  int width = 1, height = 1;
  engine::Vector2 Centre(const world::RoomGrid& grid) const;
  engine::Vector2 Size() const;
};

// For each cell, whether it belongs to a low wall: one that isn't connected to the sides of the room, so the camera
// sees over it.
std::vector<bool> LowWalls(const world::RoomGrid& grid);
constexpr float lowWallDepth = 1.94f;   // its three lowest courses are below the ground
constexpr float lowWallHeight = 2.25f;  // of the rock on top, above the floor

// The number of the wall in each cell, starting at 0; -1 if there is no wall. All cells of a low wall have the same
// number, because it sinks as a whole. Each cell of a high wall sinks alone.
std::vector<int> WallNumbers(const world::RoomGrid& grid);
// The part of the room's mesh that sinks with this wall. Part 0 is the floor.
constexpr uint16_t PartOfWall(int number) {
  return static_cast<uint16_t>(1 + number);
}

constexpr bool flatStairs = true;  // for RoomGrid::GetHeightAtLocalPosition

std::vector<CellBlock> WallBlocks(const world::RoomGrid& grid);
std::vector<CellBlock> FloorBlocks(const world::RoomGrid& grid);  // each on a single level

}  // namespace rooms
