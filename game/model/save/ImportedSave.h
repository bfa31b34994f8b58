#pragma once
#include <string>

#include "engine/data/Files.h"

namespace model {

// The file "Save" in the data folder. The game saves in its settings, but if there is such a file, it imports it.
// Players can put a backup there to return to it, and older versions of the game saved there.
//
// 1. Read returns the contents, and the game continues with them.
// 2. MarkAsImported remembers that the settings contain them now.
// 3. DeleteIfImported deletes the file, once the settings are on disk.
//
// If the file can't be deleted, it is still there at the next start, but must not replace the progress made since then.
// So step 2 puts a checksum of the file into the settings, and Read ignores a file with this checksum.
class ImportedSave {
 public:
  explicit ImportedSave(engine::Files files) : files(std::move(files)) {}

  std::string Read();     // empty if there is no such file, or if it was imported before
  void MarkAsImported();  // does nothing without a file
  void DeleteIfImported();

 private:
  const engine::Files files;
  std::string text;  // of the file; empty if there is nothing to delete
};

}  // namespace model
