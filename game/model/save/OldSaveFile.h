#pragma once
#include <string>

#include "engine/data/Files.h"

namespace model {

// Older versions of the game kept the save in a file of its own. It is taken over in three steps:
// 1. Take reads the file, and the game continues with its contents.
// 2. MarkAsTaken remembers that the settings contain them now.
// 3. DeleteIfTaken deletes the file, once the settings are on disk.
//
// If the file can't be deleted, it is still there at the next start, but must not replace the progress made since then.
// So step 2 puts a checksum of the file into the settings, and Take ignores a file with this checksum.
class OldSaveFile {
 public:
  explicit OldSaveFile(engine::Files files) : files(std::move(files)) {}

  std::string Take();  // empty if there is no such file, or if it was taken over before
  void MarkAsTaken();  // does nothing without a file
  void DeleteIfTaken();

 private:
  const engine::Files files;
  std::string text;  // of the file; empty if there is nothing to delete
};

}  // namespace model
