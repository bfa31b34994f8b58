#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/DeviceKey.h"
#include "engine/data/SettingsDatabase.h"

namespace engine {

// A persistent key-value store of strings. All values are kept in memory, and Flush writes the changes to a database.
// Each Flush is atomic: after a crash, either all of its changes are there or none. Main thread only.
//
// - If the database is damaged, it is renamed and the game starts with default settings.
// - If it can't be written, for example because the disk is full, the game still reads its values. Changes stay in
//   memory, and each Flush tries again to write them. That fails if another copy of the game has changed the database.
class Settings {
 public:
  Settings();                                              // in memory only
  explicit Settings(const std::filesystem::path& folder);  // throws SettingsInUse after a short wait
  Settings(const Settings&) = delete;
  ~Settings();  // flushes

  // The store that is currently open. If there is none, as in tests, each new world gets an empty one in memory.
  static Settings& Current();

  std::string Get(std::string_view key) const;  // empty if there is none
  bool Has(std::string_view key) const { return values.contains(key); }
  void Set(std::string_view key, std::string value);
  // With Disk::DontWait, this is faster, but a power cut may undo the changes until the next Flush that waits. Returns
  // false if there are changes that can't be written, as in a store that is in memory only.
  bool Flush(Disk disk = Disk::Wait);
  bool CanSave() const { return canSave; }  // false if the last attempt to write failed
  void DeleteAll();

  // For login keys, which are encrypted in the file. Reads as empty if the value was encrypted on another device.
  std::string GetSecret(std::string_view key) const;
  void SetSecret(std::string_view key, std::string_view value);

 private:
  std::filesystem::path DatabaseFile() const;
  void Open();
  void ReadFromCopy();
  void Reopen();
  void ReportWriteError(const std::exception& error);

  std::optional<Files> files;  // the data folder; empty if the store is in memory only
  DeviceKey deviceKey;
  SettingsDatabase::Values values;

  // What has changed since the last Flush that waited for the disk. Every Flush writes all of it, even if an earlier
  // one has written it without waiting.
  SettingsDatabase::Changes changes;
  bool hasNewChanges = false;  // some of them haven't been written at all

  std::unique_ptr<SettingsDatabase> database;  // null if it can't be opened for writing
  SettingsDatabase::Values readOnlyValues;     // what such a database contains
  bool canSave = true;

  inline static Settings* current = nullptr;
};

}  // namespace engine
