/*
 * Stores each different save once, under the first free number: if 1 and 2 hold other saves, a new
 * one becomes "Save.backup-3".
 */
#include "game/model/save/SaveBackups.h"

#include <fmt/format.h>

namespace model {

void SaveBackups::Write(const std::string& save) const {
  for (int number = 1;; ++number) {
    const std::string name = fmt::format("Save.backup-{}", number);
    if (files.ContentEquals(name, save)) return;  // already backed up
    if (!files.Exists(name)) return files.Write(name, save);
  }
}

void SaveBackups::WriteLater(const std::string& save) {
  if (!save.empty()) pending.push_back(save);
}

void SaveBackups::WritePending() {
  for (const std::string& save : pending) Write(save);
  // Not reached if a Write throws. All saves then stay pending, and the next attempt skips those
  // whose files already match.
  pending.clear();
}

}  // namespace model
