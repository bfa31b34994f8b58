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

// Another copy of the game holds the store.
class SettingsInUse : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Texts by key that outlast the game. What was flushed survives a crash, all of one flush or nothing of it. A damaged
// store is set aside under another name, and the game starts with its defaults. One that can only be read is read, and
// what changes lasts as long as the game, or for good once it can be written. Main thread only.
class Settings {
 public:
  Settings();                                              // in memory only
  explicit Settings(const std::filesystem::path& folder);  // throws SettingsInUse, after a short wait
  Settings(const Settings&) = delete;
  ~Settings();  // flushes

  // The store that was opened. Without one, as in tests, each new world starts with an empty one in memory.
  static Settings& Current();

  std::string Get(std::string_view key) const;  // what is absent reads as empty
  bool Has(std::string_view key) const { return values.contains(key); }
  void Set(std::string_view key, std::string value);
  // False where nothing can be written now: the next one tries again.
  bool Flush(Disk disk = Disk::Wait);
  bool CanKeep() const { return canKeep; }  // as the last flush has found it
  void DeleteAll();

  // For login keys: plain to the caller, unreadable in the file. What was sealed on another device reads as empty.
  std::string GetSecret(std::string_view key) const;
  void SetSecret(std::string_view key, std::string_view value);

 private:
  class Store;
  using Values = std::map<std::string, std::string, std::less<>>;

  std::filesystem::path File() const;
  void Open();
  void Read();
  void Reopen();
  void Blame(const std::exception& error);

  std::optional<Files> files;  // none in memory only
  std::unique_ptr<Store> store;
  DeviceKey deviceKey;
  Values values;
  Values found;                                // in a store that could not be opened
  std::set<std::string, std::less<>> changed;  // since the last flush that waited
  bool emptied = false;                        // likewise, before the changes
  bool hasNews = false;                        // since the last flush
  bool canKeep = true;

  inline static Settings* current = nullptr;
};

}  // namespace engine
