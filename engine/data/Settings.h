#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/data/DeviceKey.h"

namespace engine {

// Another copy of the game has locked the store.
class SettingsInUse : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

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
  // With Disk::DontWait, this is faster, but a power cut may undo the changes. The next Flush that waits makes them
  // permanent. Returns false if there are changes that can't be written, as in a store that is in memory only.
  bool Flush(Disk disk = Disk::Wait);
  bool CanSave() const { return canSave; }  // false if the last attempt to write failed
  void DeleteAll();

  // For login keys, which are encrypted in the file. Reads as empty if the value was encrypted on another device.
  std::string GetSecret(std::string_view key) const;
  void SetSecret(std::string_view key, std::string_view value);

 private:
  class Store;
  using Values = std::map<std::string, std::string, std::less<>>;

  std::filesystem::path File() const;
  void Open();
  void ReadFromCopy();
  void Reopen();
  void ReportWriteError(const std::exception& error);

  struct Changes {
    bool deletesAll = false;  // comes first
    std::set<std::string, std::less<>> keys;
    bool Any() const { return deletesAll || !keys.empty(); }
  };

  std::optional<Files> files;  // empty if the store is in memory only
  DeviceKey deviceKey;
  Values values;

  // The database. If it couldn't be opened for writing, the store is null, and `valuesRead` is what was in it at that
  // moment.
  std::unique_ptr<Store> store;
  Values valuesRead;
  bool canSave = true;  // the last attempt to write it didn't fail

  // A change is written by the next Flush, but is only permanent after the next one that waits for the disk.
  Changes notPermanent;
  bool hasUnwritten = false;  // some of these weren't even written

  inline static Settings* current = nullptr;
};

}  // namespace engine
