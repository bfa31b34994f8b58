#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "game/world/rooms/RoomFile.h"

namespace rooms {

// A room as somebody has drawn it, north on top, one character a cell: # is wall, 0 to 9 a floor level, / a stair and
// . nothing. The lines below it say what the room is and what stands where:
//   type Common
//   spawns Pack 4.5:4.5
//   items Chest 2:3, Obelisk 7:6
//   decoration Pillar 3:3
// Places are column:line, as an editor shows them. 4.5:4.5 lies where four cells meet. A line that begins with // is
// for its reader.
struct Blueprint {
  struct Thing {
    std::string name;
    engine::Vector2 cell;  // as in the room's grid
    int line;              // where it is written
  };

  std::filesystem::path file;
  std::string name;
  config::LevelClass theme{};  // by the folder below "rooms"
  std::vector<std::string> rows;
  world::RoomTypes type{};
  std::vector<Thing> spawns, items, decoration;

  int Width() const { return static_cast<int>(rows.front().size()); }
  int Height() const { return static_cast<int>(rows.size()); }
  char At(world::Cell cell) const { return rows[static_cast<size_t>(LineOf(cell) - 1)][static_cast<size_t>(cell.x)]; }
  int LineOf(world::Cell cell) const { return Height() - cell.y; }

  // Errors that lead the author to the place: "crypt_hall.txt:4: …".
  [[noreturn]] void Fail(int line, std::string_view fault) const;
  [[noreturn]] void FailAt(world::Cell cell, std::string_view fault) const;
};

Blueprint ReadBlueprint(const std::filesystem::path& file);

}  // namespace rooms
