#pragma once
#include <string>
#include <vector>

#include "engine/data/Files.h"

namespace model {

// Keeps copies of saves before the game overwrites them, in the files "Save.backup-1", "Save.backup-2" and so on. To
// return to one of them, players rename it to "Save"; see ImportedSave.
class SaveBackups {
 public:
  explicit SaveBackups(engine::Files files) : files(std::move(files)) {}

  void Write(const std::string& save) const;  // throws if that isn't possible, for example because the disk is full

  // The game must be able to start even if the disk is full. So while it starts, it calls WriteLater, which can't fail.
  // Before it overwrites anything, it calls WritePending. If that throws, it overwrites nothing, and tries again later.
  void WriteLater(const std::string& save);  // no-op if the save is empty
  void WritePending();

 private:
  const engine::Files files;
  std::vector<std::string> pending;
};

}  // namespace model
