/*
 * Writes engine log entries to a size-limited text file as they arrive. Add compares an entry with
 * the previous one and merely counts a repeat; a different entry first closes the row of repeats
 * and then gets a line of its own.
 */
#include "game/devtools/LogFile.h"

#include <fmt/format.h>

#include "engine/core/DateTime.h"
#include "engine/core/Enumeration.h"
#include "engine/data/Folders.h"

namespace devtools {

static constexpr size_t maxSize = 200'000;

LogFile::LogFile(const std::filesystem::path& folder) : files(folder, engine::Disk::DontWait) {
  listening = engine::OnLog().Connect([this](const engine::LogEntry& entry) { Add(entry); });
}

LogFile::~LogFile() {
  WriteRepeats();
}

void LogFile::Add(const engine::LogEntry& entry) {
  if (count > 0 && entry.text == last) {
    ++count;
    return;
  }
  if (count == 0) {
    Trim();
    Write(Header());
  }
  // Must run before last and count are replaced, so that the total follows the entry it belongs
  // to. Three equal entries give one line and then "#count: 3".
  WriteRepeats();
  last = entry.text;
  count = 1;
  Write(fmt::format("[{}][{}]{}\n", engine::DateTime::UtcNow().Format("HH:mm:ss"), engine::NameOf(entry.kind),
                    entry.text));
}

std::string LogFile::Header() {
  return fmt::format("\n{} {}\n", engine::DateTime::UtcNow().Format("yyyy-MM-dd"), engine::GameBuild());
}

void LogFile::WriteRepeats() {
  if (count > 1) Write(fmt::format("#count: {}\n", count));
}

// A full disk must not stop the game.
void LogFile::Write(const std::string& text) try {
  files.Append(fileName, text);
  written += text.size();
  if (written > maxSize) Trim();
} catch (const engine::FileError&) {
}

void LogFile::Trim() try {
  // Reset before anything can fail, so a failed trim is tried again after another 200,000 bytes
  // and not at the next write.
  written = 0;
  std::error_code error;
  const auto size = std::filesystem::file_size(files.Folder() / fileName, error);
  if (error || size <= maxSize) return;
  const std::string text = files.Read(fileName);
  const size_t wholeLine = text.find('\n', text.size() - maxSize) + 1;
  files.Write(fileName, std::string_view(text).substr(wholeLine));
} catch (const engine::FileError&) {
}

}  // namespace devtools
