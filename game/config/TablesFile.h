#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/data/Files.h"
#include "game/config/Tables.h"

namespace config {

struct ClientConfig;

// The tables of the running game, and the file from which they are loaded at every start. Code that only reads the
// tables should use `Tables`.
//
// A game server may have newer tables. It gets the timestamp of the game's tables, and sends its own if they are newer.
// So the timestamp decides what the server sends:
//
//   that of the server's tables   Nothing. The game has already received them.
//   `shippedTimestamp`            Its tables. The game only has those that it ships with.
//   0                             Its tables. The game's file is damaged.
class TablesFile : public Tables {
 public:
  explicit TablesFile(engine::Files files);

  static constexpr int64_t shippedTimestamp = 1;
  static int64_t Timestamp();

  // These write the file. The tables in it are used from the next `Load`.
  void SaveServersTables(const ClientConfig& response);
  void Save(std::string_view tables, int64_t timestamp);
  // Call if the server's tables don't work. They are ignored until the program exits, even if the server sends them
  // again.
  void ReplaceServersTables(std::string_view shippedTables);
  bool HasSaved(std::string_view tables) const;  // whether the file contains exactly these tables

  void Load();  // from the file; if that fails, this throws, and the old tables stay in use

 private:
  engine::Files files;
  std::unique_ptr<Tables> previousTables;  // a session that is just ending still reads the old tables
};

}  // namespace config
