#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/data/Files.h"
#include "game/model/save/ImportedSave.h"
#include "game/model/save/SaveBackups.h"

namespace model {

namespace save {
struct PlayerSave;
}

// A save, and the text that it was read from.
struct LoadedSave {
  std::unique_ptr<save::PlayerSave> save;
  std::string text;
};

// Keeps the save of the player's account in the settings. Players can replace it: if there is a file "Save", the next
// start of the game imports it.
class SaveProvider {
 public:
  explicit SaveProvider(const engine::Files& files) : backups(files), file(files) {}

  // Reads the file "Save", or otherwise the save in the settings. Returns nullopt if neither can be read, and throws
  // NewerSave if it comes from a newer version of the game.
  std::optional<LoadedSave> LoadLocalSave();

  // Saving takes two steps: Store puts the save into the settings, in memory, and Flush writes them to disk.
  void Store(const save::PlayerSave& save);  // throws if a backup is pending and can't be written
  bool Flush(engine::Disk disk);             // false if the settings can't be written right now

  // Replaces the save in the settings with that of another account. Makes a backup first, and throws if that fails.
  void SwitchTo(const std::string& otherAccount);

  SaveBackups backups;  // Store writes the pending ones first

 private:
  std::optional<LoadedSave> ReadOrBackUp(const std::string& text);

  ImportedSave file;
};

}  // namespace model
