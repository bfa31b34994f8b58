/*
 * Stores settings in an SQLite table and turns SQLite's errors into exceptions. The constructor
 * opens the file, locks it and checks it for damage before it creates the table, so ReadAll and
 * Write find a usable one. Apart from the rollback, all statements go through Prepare and Step,
 * which call ThrowLastError on failure. Unique pointers finalize the statements and close the
 * database, also when an exception is thrown.
 */
#include "engine/data/SettingsDatabase.h"

#include <fmt/format.h>
#include <sqlite3.h>

namespace engine {

namespace {

std::string Column(sqlite3_stmt* row, int column) {
  // Asking for the bytes first settles the format whose size the next call returns. With an
  // explicit size, a value can contain zero bytes.
  const void* bytes = sqlite3_column_blob(row, column);
  const auto size = static_cast<size_t>(sqlite3_column_bytes(row, column));
  return std::string(static_cast<const char*>(bytes), size);
}

void Bind(sqlite3_stmt* statement, int index, const std::string& text) {
  // SQLITE_STATIC means that SQLite doesn't copy the text, so it must stay unchanged until the
  // statement has run.
  sqlite3_bind_text64(statement, index, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

}  // namespace

SettingsDatabase::SettingsDatabase(std::filesystem::path path, std::chrono::milliseconds longestWait)
    : file(std::move(path)) {
  sqlite3* opened = nullptr;
  const int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
  // SQLite usually returns a handle even if opening fails. It is stored before the check, because
  // ThrowLastError reads the error from it, and so that it is closed in this case too.
  database.reset(opened);
  if (result != SQLITE_OK) ThrowLastError();

  sqlite3_busy_timeout(opened, static_cast<int>(longestWait.count()));
  // Has to come before WAL mode is entered: SQLite then needs no shared memory file for the
  // journal, and keeps its lock until the database is closed.
  Run("PRAGMA locking_mode = EXCLUSIVE");
  Run("PRAGMA journal_mode = WAL");
  ThrowIfDamaged();
  Run("CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID");
}

void SettingsDatabase::ThrowIfDamaged() {
  const Statement check = Prepare("PRAGMA quick_check(1)");
  // The check returns a single row with "ok" if it finds nothing. Otherwise the row describes the
  // first problem.
  const std::string result = Step(check) ? Column(check.get(), 0) : std::string();
  if (result != "ok") throw SettingsDamaged(result);
}

SettingsDatabase::Values SettingsDatabase::ReadAll() {
  Values values;
  const Statement rows = Prepare("SELECT key, value FROM settings");
  while (Step(rows)) values.emplace(Column(rows.get(), 0), Column(rows.get(), 1));
  return values;
}

void SettingsDatabase::Write(const Changes& changes, const Values& values, Disk disk) {
  // In WAL mode, FULL syncs the journal at each commit and NORMAL doesn't. SQLite can't change
  // this within a transaction, so it comes before BEGIN.
  Run(disk == Disk::Wait ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = NORMAL");
  Run("BEGIN IMMEDIATE");
  try {
    // Deletes first, so that the keys set after the deletion remain.
    if (changes.deletesAll) Run("DELETE FROM settings");
    const Statement row = Prepare("INSERT OR REPLACE INTO settings VALUES (?, ?)");
    for (const std::string& key : changes.keys) {
      Bind(row.get(), 1, key);
      // Each changed key must have a value. If one is missing, at throws, and the transaction is
      // rolled back.
      Bind(row.get(), 2, values.at(key));
      Step(row);
      // New values can be bound only after a reset.
      sqlite3_reset(row.get());
    }
    Run("COMMIT");
  } catch (...) {
    // Doesn't use Run, which could throw and so replace the exception that is passed on here.
    sqlite3_exec(database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    throw;
  }
}

// Statements

void SettingsDatabase::Run(const char* sql) {
  const Statement statement = Prepare(sql);
  while (Step(statement)) continue;
}

SettingsDatabase::Statement SettingsDatabase::Prepare(const char* sql) {
  sqlite3_stmt* statement = nullptr;
  if (sqlite3_prepare_v2(database.get(), sql, -1, &statement, nullptr) != SQLITE_OK) ThrowLastError();
  return Statement(statement);
}

bool SettingsDatabase::Step(const Statement& statement) {
  const int result = sqlite3_step(statement.get());
  if (result != SQLITE_ROW && result != SQLITE_DONE) ThrowLastError();
  return result == SQLITE_ROW;
}

void SettingsDatabase::ThrowLastError() const {
  const std::string message = sqlite3_errmsg(database.get());
  switch (sqlite3_errcode(database.get())) {
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
      throw SettingsInUse(fmt::format("Another copy of the game is running and has locked {}", file.string()));
    case SQLITE_NOTADB:
    case SQLITE_CORRUPT:
    case SQLITE_ERROR:  // a valid database, but not one of ours
      throw SettingsDamaged(message);
    default:
      throw FileError(fmt::format("Can't use the settings in {}: {}", file.string(), message));
  }
}

void SettingsDatabase::Deleter::operator()(sqlite3* database) const {
  sqlite3_close_v2(database);
}
void SettingsDatabase::Deleter::operator()(sqlite3_stmt* statement) const {
  sqlite3_finalize(statement);
}

}  // namespace engine
