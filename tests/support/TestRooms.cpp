/*
 * Turns drawings made of text into room files, and holds the drawings of a small set of rooms.
 * RoomFromText reads the letters into walls and floor levels, after which AddDoors finds the
 * openings in the border. Doors are thus never listed: whoever changes a border row changes the
 * doors too.
 */
#include "tests/support/TestRooms.h"

using world::Side;

namespace {

char LetterAt(const std::vector<std::string>& rows, world::Cell cell) {
  // Rows begin in the north but y counts from the south: of 8 rows, y = 0 reads the last and y = 7
  // the first.
  return rows[rows.size() - 1 - static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)];
}

void AddDoors(world::RoomFile& room) {
  const world::RoomGrid& grid = room.Grid;
  const engine::Vector2 half = grid.Size() / 2;
  constexpr float halfCell = world::RoomGrid::cellSize / 2.0f;  // doors are two cells wide
  const auto isFloor = [&](int x, int y) { return grid.FloorAt({x, y}) >= 0; };
  const auto add = [&](Side side, engine::Vector2 position) {
    // The index is the number of doors so far, so it follows the order of the loops below.
    room.Doors.push_back({.LocalPosition = position, .Side = side, .Index = static_cast<int>(room.Doors.size())});
  };
  // Two neighbouring floor cells make a door, centred on the edge between them. In "###00###" only
  // x = 3 fits. A gap of three cells would give two overlapping doors.
  for (int x = 0; x < grid.Width; ++x) {
    const float middle = grid.Center({x, 0}).x + halfCell;
    if (isFloor(x, grid.Height - 1) && isFloor(x + 1, grid.Height - 1)) add(Side::North, {middle, half.y});
    if (isFloor(x, 0) && isFloor(x + 1, 0)) add(Side::South, {middle, -half.y});
  }
  for (int y = 0; y < grid.Height; ++y) {
    const float middle = grid.Center({0, y}).y + halfCell;
    if (isFloor(grid.Width - 1, y) && isFloor(grid.Width - 1, y + 1)) add(Side::East, {half.x, middle});
    if (isFloor(0, y) && isFloor(0, y + 1)) add(Side::West, {-half.x, middle});
  }
}

}  // namespace

std::shared_ptr<world::RoomFile> RoomFromText(std::string name, const std::vector<std::string>& rows,
                                              world::RoomTypes type) {
  auto room = std::make_shared<world::RoomFile>();
  room->Name = std::move(name);
  room->Type = type;
  world::RoomGrid& grid = room->Grid;
  // The first row sets the width, so no other may be shorter.
  grid.Width = static_cast<int>(rows.front().size());
  grid.Height = static_cast<int>(rows.size());
  for (const world::Cell cell : grid.Cells()) {
    const char letter = LetterAt(rows, cell);
    grid.walls.push_back(letter == '#');
    // The digit '3' becomes level 3; a wall gets -1, which AddDoors takes as no floor.
    grid.floors.push_back(letter == '#' ? -1 : letter - '0');
    grid.stairs.emplace_back();
  }
  AddDoors(*room);
  room->SetRotations();
  return room;
}

std::vector<std::shared_ptr<world::RoomFile>> TestRooms() {
  // The rows "west" and "both" are used in pairs, since a side door needs two open cells above
  // each other.
  const std::string wall = "########", open = "###00###", row = "#000000#", west = "0000000#", both = "00000000";
  // A dungeon never uses the same room twice in a row, so there are two corners and two T-junctions.
  return {MinimalTestRoom(),
          RoomFromText("room_end_large", {open, row, row, row, row, row, row, wall}),
          RoomFromText("room_straight", {open, row, row, row, row, row, row, open}),
          RoomFromText("room_straight_long", {open, row, row, row, row, row, row, row, row, row, row, open}),
          RoomFromText("room_corner", {open, row, row, west, west, row, row, wall}),
          RoomFromText("room_corner_2", {open, row, row, west, west, row, row, wall}),
          RoomFromText("room_tee", {open, row, row, both, both, row, row, wall}),
          RoomFromText("room_tee_2", {open, row, row, both, both, row, row, wall})};
}

std::shared_ptr<world::RoomFile> MinimalTestRoom() {
  return RoomFromText("room_end_MIN", {"#00#", "#00#", "####"});
}
