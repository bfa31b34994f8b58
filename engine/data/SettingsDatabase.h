#pragma once
#include <chrono>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>

#include "engine/data/Files.h"

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

// Another copy of the game has locked the settings.
class SettingsInUse : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
// The file isn't a database of settings, or it is damaged.
class SettingsDamaged : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// The SQLite database that stores the settings, as a table of keys and values. It is locked while this object exists.
// All functions throw one of the exceptions above, or a FileError if the file can't be read or written.
class SettingsDatabase {
 public:
  using Values = std::map<std::string, std::string, std::less<>>;
  struct Changes {
    bool deletesAll = false;                  // everything that was set before
    std::set<std::string, std::less<>> keys;  // what was set since then
    bool Any() const { return deletesAll || !keys.empty(); }
  };

  // Creates the database if there is none. If it is locked, waits for this long.
  SettingsDatabase(std::filesystem::path path, std::chrono::milliseconds longestWait);

  Values ReadAll();
  // Writes either all changes or, if it fails, none.
  void Write(const Changes& changes, const Values& values, Disk disk);

 private:
  struct Deleter {
    void operator()(sqlite3* database) const;
    void operator()(sqlite3_stmt* statement) const;
  };
  using Statement = std::unique_ptr<sqlite3_stmt, Deleter>;

  void ThrowIfDamaged();
  Statement Prepare(const char* sql);
  bool Step(const Statement& statement);  // true if there is another row
  void Run(const char* sql);
  [[noreturn]] void ThrowLastError() const;

  const std::filesystem::path file;
  std::unique_ptr<sqlite3, Deleter> database;
};

}  // namespace engine
