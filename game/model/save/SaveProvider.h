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

// A newer game wrote it, and knows things that this one would lose.
struct NewerSave : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// What older versions and the server have written, too. Throws NewerSave, and engine::JsonError.
std::unique_ptr<save::PlayerSave> ReadSave(const std::string& written);

// The account's save between two runs. It lies in the settings; an older version left a file instead, which is deleted
// once what it held is on the disk. Of a save that could not be read whole a copy stays in a file of its own: nothing
// is written over it before.
class SaveProvider {
 public:
  explicit SaveProvider(engine::Files files) : files(std::move(files)) {}

  const std::filesystem::path& Folder() const { return files.Folder(); }

  std::unique_ptr<save::PlayerSave> LoadLocalSave();                   // none if there is none that can be read
  std::unique_ptr<save::PlayerSave> Read(const std::string& written);  // throws NewerSave
  void KeepCopy() { copies.push_back(current); }                       // of what was read last
  void Replace(const std::string& other);  // the last one stays as a copy; an error if that cannot be

  void Save(const save::PlayerSave& save);  // an error if it must not replace the last one yet
  bool Flush(engine::Disk disk);            // false where nothing can be written now

 private:
  std::unique_ptr<save::PlayerSave> TakeOldFile();
  std::unique_ptr<save::PlayerSave> TryToRead(const std::string& written);
  void WriteCopy(const std::string& text) const;
  void DeleteOldFile();

  const engine::Files files;
  std::string current, oldFile;     // as they were written
  std::vector<std::string> copies;  // that are not on the disk yet
};

}  // namespace model
