/*
 * Keeps a running text log on disk. Engine log entries reach Take, which folds equal entries in a
 * row into one count, and Write appends the rest. Write and Trim share a byte counter, so the
 * file's real size is checked at the first entry and then again after more than 200,000 written
 * bytes.
 */
#include "game/devtools/InGameLog.h"

#include <fmt/format.h>

#include "engine/core/DateTime.h"
#include "engine/core/Enumeration.h"
#include "engine/data/Folders.h"

namespace devtools {

static constexpr const char* store = "log_stash.txt";
static constexpr size_t longest = 200'000;

InGameLog::InGameLog(const std::filesystem::path& folder) : files(folder, engine::Disk::DontWait) {
  listening = engine::OnLog().Connect([this](const engine::LogEntry& entry) { Take(entry); });
}

InGameLog::~InGameLog() {
  TellRepeats();
}

void InGameLog::Take(const engine::LogEntry& entry) {
  if (count > 0 && entry.text == last) {
    ++count;
    return;
  }
  const engine::DateTime now = engine::DateTime::UtcNow();
  if (count == 0) {
    Trim();
    Write(fmt::format("\n{} {}\n", now.Format("yyyy-MM-dd"), engine::GameVersion()));
  }
  TellRepeats();
  last = entry.text;
  count = 1;
  Write(fmt::format("[{}][{}]{}\n", now.Format("HH:mm:ss"), engine::NameOf(entry.kind), entry.text));
}

void InGameLog::TellRepeats() {
  if (count > 1) Write(fmt::format("#count: {}\n", count));
}

// A full disk must not stop the game.
void InGameLog::Write(const std::string& text) try {
  files.Append(store, text);
  written += text.size();
  if (written > longest) Trim();
} catch (const engine::FileError&) {
}

void InGameLog::Trim() try {
  written = 0;
  std::error_code missing;
  const auto size = std::filesystem::file_size(files.Folder() / store, missing);
  if (missing || size <= longest) return;
  const std::string all = files.Read(store);
  // Cuts after the first newline in the last 200,000 bytes: with 250,000 bytes the search starts
  // at 50,000. If there is none, npos + 1 wraps to 0 and the whole text stays.
  const size_t wholeLine = all.find('\n', all.size() - longest) + 1;
  files.Write(store, std::string_view(all).substr(wholeLine));
} catch (const engine::FileError&) {
}

}  // namespace devtools
