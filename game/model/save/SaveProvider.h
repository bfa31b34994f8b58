#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "game/model/save/OldSaveFile.h"

namespace model {

namespace save {
struct PlayerSave;
}

// The save comes from a newer version of the game and has data that this one would lose.
struct NewerSave : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Also reads saves from older versions and from the server. Throws NewerSave or engine::JsonError.
std::unique_ptr<save::PlayerSave> ReadSave(const std::string& text);

// A save, and the text that it was read from.
struct LoadedSave {
  std::unique_ptr<save::PlayerSave> save;
  std::string text;
};

// Stores the account's save in the settings.
//
// If the stored save can't be read, or only in part, the next one will replace it. So that nothing is lost, its text is
// first copied to a file, the backup.
//
// Older versions of the game stored the save in a file instead. It is taken over like this:
// 1. LoadLocalSave reads the old file if there is one.
// 2. Save stores its contents in the settings.
// 3. Flush writes the settings to the disk. Only then is the old file deleted.
class SaveProvider {
 public:
  explicit SaveProvider(engine::Files files) : files(files), oldFile(files) {}

  const std::filesystem::path& Folder() const { return files.Folder(); }

  std::optional<LoadedSave> LoadLocalSave();  // nullopt if there is none that can be read; throws NewerSave
  // Call this if something in a loaded save turns out to be unreadable. The next call of Save will write the backup.
  void BackUpBeforeSaving(const std::string& text) { neededBackups.push_back(text); }

  // Throws if a backup can't be written. Then the stored save stays as it was.
  void Save(const save::PlayerSave& save);
  // Replaces the stored save by that of another account, and backs it up. Throws like Save, which must be called first.
  void SwitchTo(const std::string& otherAccount);
  bool Flush(engine::Disk disk);  // writes the settings; false if that isn't possible right now

 private:
  std::optional<LoadedSave> TakeOldFile();
  std::optional<LoadedSave> ReadOrBackUp(const std::string& text);
  void WriteBackup(const std::string& text) const;

  const engine::Files files;
  OldSaveFile oldFile;
  std::vector<std::string> neededBackups;  // texts to back up before anything is overwritten
};

}  // namespace model
