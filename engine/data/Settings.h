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

// A persistent key-value store of strings. Each Flush is atomic and survives a crash, and with Disk::Wait a power cut.
// If the store is damaged, it is renamed and the game starts with default settings. If it can't be written, its values
// are still used; changes then stay in memory and are saved once that becomes possible. Main thread only.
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
  // False if the store can't be written at the moment; the next call tries again.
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

  std::optional<Files> files;  // empty if the store is in memory only
  std::unique_ptr<Store> store;
  DeviceKey deviceKey;
  Values values;
  Values readOnlyValues;                       // as read from a store that couldn't be opened for writing
  std::set<std::string, std::less<>> changed;  // keys changed since the last Flush(Disk::Wait)
  bool emptied = false;                        // DeleteAll was called since then: delete all rows first
  bool hasUnsavedChanges = false;              // there are changes since the last Flush of either kind
  bool canSave = true;

  inline static Settings* current = nullptr;
};

}  // namespace engine
