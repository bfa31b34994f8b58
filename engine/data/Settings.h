#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/DeviceKey.h"
#include "engine/data/SettingsFile.h"

namespace engine {

// A persistent key-value store of strings. All values are kept in memory, and Flush writes the changes to a file. Each
// Flush is atomic: after a crash, either all of its changes are there or none. Main thread only.
class Settings {
 public:
  Settings();  // in memory only
  // Throws SettingsInUse if another copy of the game is running.
  explicit Settings(const std::filesystem::path& folder);
  Settings(const Settings&) = delete;
  ~Settings();  // flushes

  // The store that is currently open. If there is none, as in tests, each new world gets an empty one in memory.
  static Settings& Current();

  std::string Get(std::string_view key) const;  // empty if there is none
  bool Has(std::string_view key) const { return values.contains(key); }
  void Set(std::string_view key, std::string value);
  void DeleteAll();

  // With Disk::DontWait, this is faster, but a power cut may undo the changes until the next Flush that waits. Returns
  // false if there are changes that can't be written. They stay in memory, and the next Flush tries again.
  bool Flush(Disk disk = Disk::Wait);
  bool CanSave() const { return !file || file->IsWritable(); }  // false if the last attempt to write has failed

  // For login keys, which are encrypted in the file. Reads as empty if the value was encrypted on another device.
  std::string GetSecret(std::string_view key) const;
  void SetSecret(std::string_view key, std::string_view value);

 private:
  std::optional<SettingsFile> file;  // nullopt if the store is in memory only
  DeviceKey deviceKey;
  SettingsDatabase::Values values;

  // All changes since the last Flush that waited for the disk. A power cut could still undo them.
  SettingsDatabase::Changes changes;
  bool hasNewChanges = false;  // since the last Flush of either kind

  inline static Settings* current = nullptr;
};

}  // namespace engine
