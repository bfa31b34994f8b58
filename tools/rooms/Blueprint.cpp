/*
 * Turns the text of a drawn room into a Blueprint. ReadBlueprint passes the lines one by one to a
 * Reader, which tells the drawing from the properties by their first character, and Finish then
 * makes sure that nothing essential was left out. Rows stay in the order of the file, north first,
 * whereas cells count from the south, so rows are flipped whenever one becomes the other. The
 * first fault ends the reading with an exception that names file and line.
 */
#include "tools/rooms/Blueprint.h"

#include <fstream>
#include <stdexcept>

#include "engine/core/Text.h"

namespace rooms {

namespace {

bool IsCell(char letter) {
  return letter == '#' || letter == '/' || letter == '.' || (letter >= '0' && letter <= '9');
}

// From the closest folder that is named after a theme: mineshaft/arena/hall.txt belongs to the mineshaft.
config::Theme ThemeOf(const std::filesystem::path& file) {
  // Becoming absolute first lets the search go beyond the folders in a relative path. It ends at
  // the root, which has no file name.
  for (auto folder = absolute(file).parent_path(); folder.has_filename(); folder = folder.parent_path()) {
    const auto theme = engine::TryParse<config::Theme>(folder.filename().string());
    if (theme) return *theme;
  }
  throw std::runtime_error(file.string() + ": expected to be in the folder of a theme, such as mineshaft");
}

class Reader {
 public:
  explicit Reader(Blueprint& blueprint) : blueprint(blueprint) {}

  void ReadLine(std::string_view text) {
    // Counts blank lines and comments too, so that faults show the same number as a text editor.
    ++line;
    text = engine::Trimmed(text);
    // Comments are sorted out before cells because / is also a stair. A row therefore can't begin
    // with two stairs.
    if (text.empty() || text.starts_with("//")) return;
    if (!IsCell(text.front())) return ReadProperty(text);
    if (static_cast<int>(blueprint.rows.size()) != line - 1)
      Fail("expected the drawing to be a single block that starts in line 1");
    for (char letter : text) {
      if (!IsCell(letter)) Fail(fmt::format("expected # 0-9 / or . in the drawing, not \"{}\"", letter));
    }
    // Width looks at the first row alone, so the others have to match it.
    if (!blueprint.rows.empty() && text.size() != blueprint.rows.front().size())
      Fail(fmt::format("expected {} cells, as in line 1, not {}", blueprint.rows.front().size(), text.size()));
    blueprint.rows.emplace_back(text);
  }

  void Finish() const {
    if (blueprint.rows.empty()) Fail("expected a drawing");
    if (!hasType) Fail("expected a line \"type\"");
  }

 private:
  void ReadProperty(std::string_view text) {
    // Without a space, find returns npos: the key is the whole line and the rest is empty.
    const std::string_view key = text.substr(0, text.find(' '));
    const std::string_view rest = engine::Trimmed(text.substr(key.size()));
    if (key == "type") {
      const auto type = engine::TryParse<world::RoomTypes>(rest);
      if (!type) Fail(fmt::format("expected Common, Boss, Bonus, Maze or Tower, not \"{}\"", rest));
      blueprint.type = *type;
      hasType = true;
    } else if (key == "spawns") {
      // A repeated line adds to the entries, while a repeated type replaces the earlier one.
      ReadEntries(rest, blueprint.spawns);
    } else if (key == "items") {
      ReadEntries(rest, blueprint.items);
    } else if (key == "decoration") {
      ReadEntries(rest, blueprint.decoration);
    } else {
      Fail(fmt::format("expected type, spawns, items or decoration, not \"{}\"", key));
    }
  }

  void ReadEntries(std::string_view text, std::vector<Blueprint::Entry>& entries) const {
    for (std::string_view entry : engine::Split(text, ',')) {
      const auto words = engine::Words(entry);
      if (words.size() != 2) Fail(fmt::format("expected a name and a position, like Chest 3:4, not \"{}\"", entry));
      // The line is kept so that faults found later can still point to this entry.
      entries.push_back({std::string(words[0]), ReadCell(words[1]), line});
    }
  }

  engine::Vector2 ReadCell(std::string_view text) const {
    const auto numbers = engine::Split(text, ':');
    try {
      const float column = engine::ReadText<float>(numbers.at(0)), row = engine::ReadText<float>(numbers.at(1));
      const float width = static_cast<float>(blueprint.rows.at(0).size()),
                  height = static_cast<float>(blueprint.rows.size());
      // Turns column:line, counted from 1 at the top, into cells counted from 0 at the bottom. In
      // a drawing of 8 rows, 3:4 becomes (2, 4) and 4.5:4.5 becomes (3.5, 3.5).
      if (column >= 1 && column <= width && row >= 1 && row <= height) return {column - 1, height - row};
    } catch (const std::exception&) {
      // Also reached if the colon is missing or no drawing came before, since at() throws then.
      Fail(fmt::format("expected a position like 3:4, not \"{}\"", text));
    }
    // Stands outside the try block, or the handler would catch this fault and report the other
    // one.
    Fail(fmt::format("expected a position in the drawing, column:line, not \"{}\"", text));
  }

  [[noreturn]] void Fail(std::string_view fault) const { blueprint.Fail(line, fault); }

  Blueprint& blueprint;
  int line = 0;
  bool hasType = false;
};

}  // namespace

void Blueprint::Fail(int line, std::string_view fault) const {
  throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), line, fault));
}

void Blueprint::FailAt(world::Cell cell, std::string_view fault) const {
  throw std::runtime_error(fmt::format("{}:{}:{}: {}", file.string(), LineOf(cell), cell.x + 1, fault));
}

Blueprint ReadBlueprint(const std::filesystem::path& file, const std::filesystem::path& room) {
  std::ifstream text(file);
  if (!text) throw std::runtime_error(file.string() + ": can't read the blueprint");
  // The theme comes from the path of the room, not from that of the drawing.
  Blueprint blueprint{.file = file, .name = room.stem().string(), .theme = ThemeOf(room)};
  Reader reader(blueprint);
  for (std::string line; std::getline(text, line);) reader.ReadLine(line);
  reader.Finish();
  return blueprint;
}

}  // namespace rooms
