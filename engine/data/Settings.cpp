#include "engine/data/Settings.h"

#include <fmt/format.h>
#include <sqlite3.h>
#include <stdlib.h>

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"

namespace engine {

namespace {

constexpr const char* storeName = "settings.db";
constexpr std::chrono::milliseconds longestWait{1000};  // for another copy of the game to close

class Damaged : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

[[noreturn]] void Fail(sqlite3* database, const std::filesystem::path& file) {
  const std::string message = sqlite3_errmsg(database);
  switch (sqlite3_errcode(database)) {
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
      throw SettingsInUse(fmt::format("Another copy of the game is running and has locked {}", file.string()));
    case SQLITE_NOTADB:
    case SQLITE_CORRUPT:
    case SQLITE_ERROR:  // a valid database, but not one of ours
      throw Damaged(message);
    default:
      throw FileError(fmt::format("Can't use the settings in {}: {}", file.string(), message));
  }
}

std::filesystem::path SetAsideWithJournal(const std::filesystem::path& file) {
  const std::filesystem::path newPath = SetAside(file);
  const std::string journal = file.string() + "-wal";
  if (std::filesystem::exists(journal)) std::filesystem::rename(journal, newPath.string() + "-wal");
  return newPath;
}

}  // namespace

// The open SQLite database.
class Settings::Store {
 public:
  Store(std::filesystem::path path, std::chrono::milliseconds wait) : file(std::move(path)) {
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    const int opened = sqlite3_open_v2(file.c_str(), &database, flags, nullptr);
    closer.reset(database);
    if (opened != SQLITE_OK) Fail(database, file);

    sqlite3_busy_timeout(database, static_cast<int>(wait.count()));
    Run("PRAGMA locking_mode = EXCLUSIVE");
    Run("PRAGMA journal_mode = WAL");
    if (const std::string result = QueryText("PRAGMA quick_check(1)"); result != "ok") throw Damaged(result);
    Run("CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID");
  }

  Values ReadAll() {
    Values values;
    const Statement rows = Prepare("SELECT key, value FROM settings");
    while (Step(rows)) values.emplace(Column(rows, 0), Column(rows, 1));
    return values;
  }

  void Write(const Changes& changes, const Values& values, Disk disk) {
    Run(disk == Disk::Wait ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = NORMAL");
    Run("BEGIN IMMEDIATE");
    try {
      if (changes.deletesAll) Run("DELETE FROM settings");
      const Statement row = Prepare("INSERT OR REPLACE INTO settings VALUES (?, ?)");
      for (const std::string& key : changes.keys) {
        Bind(row, 1, key);
        Bind(row, 2, values.at(key));
        Step(row);
        sqlite3_reset(row.get());
      }
      Run("COMMIT");
    } catch (...) {
      sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
      throw;
    }
  }

 private:
  struct Deleter {
    void operator()(sqlite3* database) const { sqlite3_close_v2(database); }
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
  };
  using Statement = std::unique_ptr<sqlite3_stmt, Deleter>;

  Statement Prepare(const char* sql) {
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(database, sql, -1, &statement, nullptr) != SQLITE_OK) Fail(database, file);
    return Statement(statement);
  }
  bool Step(const Statement& statement) {
    const int result = sqlite3_step(statement.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) Fail(database, file);
    return result == SQLITE_ROW;
  }
  void Run(const char* sql) {
    const Statement statement = Prepare(sql);
    while (Step(statement)) continue;
  }
  std::string QueryText(const char* sql) {
    const Statement statement = Prepare(sql);
    return Step(statement) ? Column(statement, 0) : std::string();
  }
  static std::string Column(const Statement& row, int column) {
    const void* bytes = sqlite3_column_blob(row.get(), column);
    const auto size = static_cast<size_t>(sqlite3_column_bytes(row.get(), column));
    return std::string(static_cast<const char*>(bytes), size);
  }
  static void Bind(const Statement& row, int index, const std::string& text) {
    sqlite3_bind_text64(row.get(), index, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
  }

  std::filesystem::path file;
  sqlite3* database = nullptr;
  std::unique_ptr<sqlite3, Deleter> closer;
};

Settings::Settings() = default;

Settings::Settings(const std::filesystem::path& folder) : files(folder) {
  try {
    Open();
  } catch (const FileError& error) {
    ReportWriteError(error);
    ReadFromCopy();
  }
  // Only after the store is locked; otherwise two copies of the game would each create a key.
  deviceKey = DeviceKey(*files);
  current = this;
}

std::filesystem::path Settings::File() const {
  return files->Folder() / storeName;
}

void Settings::Open() {
  try {
    std::error_code ignored;
    if (is_directory(File(), ignored)) throw Damaged("there is a folder with the same name");
    store = std::make_unique<Store>(File(), longestWait);
    values = store->ReadAll();
  } catch (const Damaged& damage) {
    store.reset();
    const std::filesystem::path newPath = SetAsideWithJournal(File());
    WriteLog(LogKind::Warning, fmt::format("The settings are damaged ({}). They were renamed to {}, and the game "
                                           "starts with default settings.",
                                           damage.what(), newPath.string()));
    store = std::make_unique<Store>(File(), longestWait);
  }
}

// The latest changes may still be in the journal, which SQLite can only apply with write access. So this opens a copy,
// in memory because the disk may be full.
void Settings::ReadFromCopy() {
  char name[] = "/dev/shm/buried-king-XXXXXX";
  if (!mkdtemp(name)) return;
  try {
    const Files copy(name);
    for (const std::string& part : {std::string(storeName), std::string(storeName) + "-wal"})
      if (files->Exists(part)) copy.Write(part, files->Read(part));
    values = Store(copy.Folder() / storeName, longestWait).ReadAll();
  } catch (const std::runtime_error& error) {
    WriteLog(LogKind::Warning, error.what());
  }
  std::filesystem::remove_all(name);
  valuesRead = values;
}

// Tries again to open a database that couldn't be written. Another copy of the game may have changed it in the
// meantime. If so, its changes must not be overwritten.
void Settings::Reopen() {
  auto opened = std::make_unique<Store>(File(), std::chrono::milliseconds(0));
  if (opened->ReadAll() != valuesRead)
    throw FileError(fmt::format("{} was changed by another copy of the game", File().string()));
  files->FlushPending();  // writes the file with the device key, which couldn't be written either
  store = std::move(opened);
}

void Settings::ReportWriteError(const std::exception& error) {
  if (std::exchange(canSave, false))
    WriteLog(LogKind::Warning, fmt::format("{}. The game continues, but nothing will be saved.", error.what()));
}

Settings::~Settings() {
  if (current == this) current = nullptr;
  try {
    Flush();
  } catch (...) {
    WriteException(std::current_exception(), "Closing the settings");
  }
}

Settings& Settings::Current() {
  static PerWorld<std::unique_ptr<Settings>> inMemory;
  if (current) return *current;
  if (!*inMemory) *inMemory = std::make_unique<Settings>();
  return **inMemory;
}

std::string Settings::Get(std::string_view key) const {
  const auto found = values.find(key);
  return found == values.end() ? std::string() : found->second;
}

void Settings::Set(std::string_view key, std::string value) {
  const auto [entry, isNew] = values.try_emplace(std::string(key));
  if (!isNew && entry->second == value) return;
  entry->second = std::move(value);
  notPermanent.keys.emplace(key);
  hasUnwritten = true;
}

bool Settings::Flush(Disk disk) {
  const bool mustWait = disk == Disk::Wait;
  const bool hasChanges = mustWait ? notPermanent.Any() : hasUnwritten;
  if (!hasChanges) return true;
  if (!files) return false;
  try {
    if (!store) Reopen();
    store->Write(notPermanent, values, disk);
  } catch (const std::runtime_error& error) {
    ReportWriteError(error);
    return false;
  }
  canSave = true;
  hasUnwritten = false;
  if (mustWait) notPermanent = {};
  return true;
}

void Settings::DeleteAll() {
  values.clear();
  notPermanent = {.deletesAll = true, .keys = {}};
  hasUnwritten = true;
}

std::string Settings::GetSecret(std::string_view key) const {
  const std::string encrypted = Get(key);
  if (encrypted.empty()) return {};
  if (const auto text = deviceKey.Decrypt(encrypted, key)) return *text;
  WriteLog(LogKind::Warning, fmt::format("Can't decrypt the setting \"{}\": it was saved on another device", key));
  return {};
}

void Settings::SetSecret(std::string_view key, std::string_view value) {
  Set(key, value.empty() ? std::string() : deviceKey.Encrypt(value, key));
}

}  // namespace engine
