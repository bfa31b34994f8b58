#pragma once
#include "engine/core/Log.h"
#include "engine/data/Files.h"

namespace devtools {

// What the game has logged, in this run and in those before it: "log_stash.txt" in the data folder, of which the end is
// kept. Each entry is there at once, for after a crash it is wanted most. A run without trouble doesn't touch the file.
class InGameLog {
 public:
  explicit InGameLog(const std::filesystem::path& folder);
  ~InGameLog();
  void Take(const engine::LogEntry& entry);  // as it does with all that is logged

 private:
  void TellRepeats();
  void Write(const std::string& text);
  void Trim();

  engine::Files files;
  std::string last;    // of the entries of this run
  int count = 0;       // how often it came, one after the other
  size_t written = 0;  // since the file was trimmed
  engine::Connection listening;
};

}  // namespace devtools
