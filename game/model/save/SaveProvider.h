#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "game/model/save/SaveFile.h"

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
// Some stored saves must not simply be overwritten: those that can't be read completely, and those that are replaced by
// another account or by an imported file. They are copied to a file first, such as "Save.backup-1". To return to such a
// backup, players rename it to "Save", and the game imports it; see SaveFile.
class SaveProvider {
 public:
  explicit SaveProvider(engine::Files files) : files(files), file(files) {}

  const std::filesystem::path& Folder() const { return files.Folder(); }

  std::optional<LoadedSave> LoadLocalSave();  // nullopt if there is none that can be read; throws NewerSave

  // Call this if something in a loaded save turns out to be unreadable. The next call of Store then makes a backup.
  void BackUpBeforeStoring(const std::string& text);
  // Puts the save into the settings. If a backup can't be written, this throws, and the stored save stays as it was.
  void Store(const save::PlayerSave& save);
  bool Flush(engine::Disk disk);  // writes the settings; false if that isn't possible right now

  // Backs up what was stored last, and replaces it by the save of another account. Throws like Store.
  void SwitchTo(const std::string& otherAccount);

 private:
  std::optional<LoadedSave> ImportFile();
  std::optional<LoadedSave> ReadOrBackUp(const std::string& text);
  void WriteBackup(const std::string& text) const;

  const engine::Files files;
  SaveFile file;
  std::vector<std::string> neededBackups;  // texts of saves
};

}  // namespace model
