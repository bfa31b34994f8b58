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
// If the stored save can't be read, or only in part, its text is copied to a file before the next save overwrites it.
// This copy is called a backup. There is also a backup when the player switches to another account.
//
// Older versions of the game stored the save in a file instead. The game continues with it, and deletes the file once
// its contents are in the settings; see OldSaveFile.
class SaveProvider {
 public:
  explicit SaveProvider(engine::Files files) : files(files), oldFile(files) {}

  const std::filesystem::path& Folder() const { return files.Folder(); }

  std::optional<LoadedSave> LoadLocalSave();  // nullopt if there is none that can be read; throws NewerSave
  // Call this if something in a loaded save turns out to be unreadable.
  void BackUpBeforeSaving(const std::string& text) { neededBackups.push_back(text); }

  // Writes the backups that are needed, and then stores the save. If a backup can't be written, this throws, and the
  // stored save stays as it was.
  void Save(const save::PlayerSave& save);
  // Backs up what is stored, and replaces it by the save of another account. Throws like Save. Call Save first, so that
  // the backup has the latest progress.
  void SwitchTo(const std::string& otherAccount);
  bool Flush(engine::Disk disk);  // writes the settings; false if that isn't possible right now

 private:
  std::optional<LoadedSave> TakeOldFile();
  std::optional<LoadedSave> ReadOrBackUp(const std::string& text);
  void WriteBackup(const std::string& text) const;

  const engine::Files files;
  OldSaveFile oldFile;
  std::vector<std::string> neededBackups;  // texts
};

}  // namespace model
