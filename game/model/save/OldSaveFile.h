#pragma once
#include <string>

#include "engine/data/Files.h"

namespace model {

// Older versions of the game kept the save in a file of its own. This takes it over and then deletes the file.
//
// If the file can't be deleted, the game would take it over again at the next start and lose all progress since then.
// So the settings contain a checksum of the file that was taken over.
class OldSaveFile {
 public:
  explicit OldSaveFile(engine::Files files) : files(std::move(files)) {}

  std::string Take();    // its text; empty if there is no such file, or if it was taken over before
  void MarkAsTaken();    // call once its contents are in the settings or in a backup
  void DeleteIfTaken();  // call once the settings are on disk

 private:
  const engine::Files files;
  std::string text;  // of the file; empty if there is nothing to delete
};

}  // namespace model
