#pragma once
#include <exception>
#include <filesystem>
#include <memory>

#include "engine/data/Files.h"
#include "engine/data/SettingsDatabase.h"

namespace engine {

// The database file with the settings. The game can go on whatever is wrong with this file:
//
// - If it is damaged, it is renamed, and a new one is created.
// - If it can't be written, for example because the disk is full, the game still gets the values that it contains. Each
//   Write tries again. That fails if another copy of the game has changed the file in the meantime.
class SettingsFile {
 public:
  explicit SettingsFile(Files files);  // throws SettingsInUse if another copy of the game is running

  const SettingsDatabase::Values& ValuesAtStart() const { return valuesAtStart; }  // empty if it's new or was damaged

  // Writes the new values of the settings that have changed. Returns false if this isn't possible right now. Only the
  // first failure in a row is logged.
  bool Write(const SettingsDatabase::Changes& changes, const SettingsDatabase::Values& values, Disk disk);
  bool IsWritable() const { return isWritable; }  // false if the last attempt to write has failed

 private:
  std::filesystem::path Path() const;
  SettingsDatabase::Values Open();
  void OpenAgain();
  SettingsDatabase::Values ReadCopy() const;
  void ReportFailure(const std::exception& error);

  const Files files;                           // the data folder
  std::unique_ptr<SettingsDatabase> database;  // null until it can be opened for writing
  SettingsDatabase::Values valuesAtStart;
  bool isWritable = true;
};

}  // namespace engine
