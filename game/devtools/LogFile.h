#pragma once
#include "engine/core/Log.h"
#include "engine/data/Files.h"

namespace devtools {

// Appends everything that is logged to "log_stash.txt" in the data folder, and trims the beginning of that file when it
// gets too long. Each entry is written immediately, because the log matters most after a crash. A run that logs nothing
// doesn't touch the file.
class LogFile {
 public:
  explicit LogFile(const std::filesystem::path& folder);
  ~LogFile();
  void Add(const engine::LogEntry& entry);  // called for everything that is logged

  static constexpr const char* fileName = "log_stash.txt";
  static std::string Header();  // the date and the build, written before the first entry of each run

 private:
  void WriteRepeats();
  void Write(const std::string& text);
  void Trim();

  engine::Files files;
  std::string last;    // last entry of this run
  int count = 0;       // how many times in a row it was logged
  size_t written = 0;  // bytes since the file was last trimmed
  engine::Connection listening;
};

}  // namespace devtools
