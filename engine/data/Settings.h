#pragma once
#include <filesystem>
#include <map>
#include <memory>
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
// store is set aside under another name, and the game starts with its defaults. Where nothing can be written, the log
// says so once and the texts last as long as the game. Main thread only.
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
  // A flush that waits is on the disk when it returns. One that doesn't outlasts the game, but not a power cut. False
  // where nothing can be written now.
  enum class Disk { Wait, DontWait };
  bool Flush(Disk disk = Disk::Wait);
  void DeleteAll();

  // For login keys: plain to the caller, unreadable in the file. What was sealed on another device reads as empty.
  std::string GetSecret(std::string_view key) const;
  void SetSecret(std::string_view key, std::string_view value);

 private:
  class Store;

  void Open(const std::filesystem::path& file);
  void WarnOnce(const FileError& error);

  std::unique_ptr<Store> store;
  DeviceKey deviceKey;
  std::map<std::string, std::string, std::less<>> values;
  std::set<std::string, std::less<>> changed;  // since the last flush that waited
  bool emptied = false;                        // likewise, before the changes
  bool hasNews = false;                        // since the last flush
  bool hasWarned = false;

  inline static Settings* current = nullptr;
};

}  // namespace engine
