#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/data/Files.h"
#include "engine/data/Settings.h"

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

// Keeps the account's save in the settings. An older version used a file instead; that is deleted once its contents are
// on disk. If a save can't be read completely, a copy is kept in a separate file before anything overwrites it.
class SaveProvider {
 public:
  explicit SaveProvider(engine::Files files) : files(std::move(files)) {}

  const std::filesystem::path& Folder() const { return files.Folder(); }

  std::unique_ptr<save::PlayerSave> LoadLocalSave();                // null if there is none that can be read
  std::unique_ptr<save::PlayerSave> Read(const std::string& text);  // throws NewerSave
  void QueueBackup() { pendingBackups.push_back(lastRead); }        // backs up the save read last
  void Replace(const std::string& newSave);  // keeps a copy of the old one, or throws if it can't

  void Save(const save::PlayerSave& save);  // throws if the old one must not be overwritten yet
  bool Flush(engine::Disk disk);            // false if nothing can be written right now

 private:
  std::unique_ptr<save::PlayerSave> ImportOldFile();
  std::unique_ptr<save::PlayerSave> TryToRead(const std::string& text);
  void WriteBackup(const std::string& text) const;
  void DeleteOldFile();

  const engine::Files files;
  std::string lastRead, oldFile;            // raw text of the save read last and of the old file
  std::vector<std::string> pendingBackups;  // not on disk yet
};

}  // namespace model
