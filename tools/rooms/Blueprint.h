#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "game/world/rooms/RoomFile.h"

namespace rooms {

// A room as drawn by its author, north at the top, one character per cell: # is a wall, 0 to 9 a floor level, / a stair
// and . nothing. The lines below the drawing say what type of room it is and what it contains:
//   type Common
//   spawns Pack 4.5:4.5
//   items Chest 2:3, Obelisk 7:6
//   decoration Pillar 3:3
// Positions are column:line, as shown by a text editor. 4.5:4.5 is where four cells meet. Lines starting with // are
// comments.
struct Blueprint {
  struct Entry {
    std::string name;
    engine::Vector2 cell;  // in the room's grid
    int line;              // in the file
  };

  std::filesystem::path file;
  std::string name;       // of the room
  config::Theme theme{};  // what the room looks like
  std::vector<std::string> rows;
  world::RoomTypes type{};
  std::vector<Entry> spawns, items, decoration;

  int Width() const { return static_cast<int>(rows.front().size()); }
  int Height() const { return static_cast<int>(rows.size()); }
  char At(world::Cell cell) const { return rows[static_cast<size_t>(LineOf(cell) - 1)][static_cast<size_t>(cell.x)]; }
  int LineOf(world::Cell cell) const { return Height() - cell.y; }

  // Throws with the position in the file: "crypt_hall.txt:4: …".
  [[noreturn]] void Fail(int line, std::string_view fault) const;
  [[noreturn]] void FailAt(world::Cell cell, std::string_view fault) const;
};

// Reads a drawing. `room` is the path that the built room will have, and says what it looks like: the same drawing can
// become mineshaft/mineshaft_room_end_1 and emberdelve/emberdelve_room_end_1. Without it, the room is named like the
// drawing.
Blueprint ReadBlueprint(const std::filesystem::path& file, const std::filesystem::path& room);
inline Blueprint ReadBlueprint(const std::filesystem::path& file) {
  return ReadBlueprint(file, file);
}

}  // namespace rooms
