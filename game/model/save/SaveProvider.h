#pragma once
#include <memory>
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

// Keeps the account's save in the settings.
//
// If a save can't be read, or only in part, the next one would overwrite what was lost. So its text is first written to
// a file of its own, the backup.
class SaveProvider {
 public:
  explicit SaveProvider(engine::Files files) : files(files), oldFile(files) {}

  const std::filesystem::path& Folder() const { return files.Folder(); }

  // Reading. Both functions throw NewerSave.
  std::unique_ptr<save::PlayerSave> LoadLocalSave();                // null if there is none that can be read
  std::unique_ptr<save::PlayerSave> Read(const std::string& text);  // one from the server; throws engine::JsonError
  // Call this if a part of the save that was read last turned out to be unreadable.
  void BackUpLastRead() { neededBackups.push_back(lastRead); }

  // Writing. Both functions throw if a backup can't be written. Then the stored save stays as it was.
  void Save(const save::PlayerSave& save);
  void SwitchTo(const std::string& otherAccount);  // its save; the stored one is backed up
  bool Flush(engine::Disk disk);                   // writes the settings; false if that isn't possible right now

 private:
  std::unique_ptr<save::PlayerSave> TakeOldFile();
  std::unique_ptr<save::PlayerSave> ReadOrBackUp(const std::string& text);
  void WriteBackup(const std::string& text) const;

  const engine::Files files;
  OldSaveFile oldFile;
  std::string lastRead;                    // the text of the save that was read last
  std::vector<std::string> neededBackups;  // texts to back up before anything is overwritten
};

}  // namespace model
