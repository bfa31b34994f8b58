#include "engine/data/Settings.h"

#include <fmt/format.h>
#include <stdlib.h>

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"

namespace engine {

namespace {

constexpr const char* databaseName = "settings.db";
constexpr const char* journalName = "settings.db-wal";       // SQLite keeps the latest changes there
constexpr std::chrono::milliseconds timeForOtherGame{1000};  // to close, if it has locked the database

std::filesystem::path SetAsideWithJournal(const std::filesystem::path& file) {
  const std::filesystem::path newPath = SetAside(file);
  const std::string journal = file.string() + "-wal";
  if (std::filesystem::exists(journal)) std::filesystem::rename(journal, newPath.string() + "-wal");
  return newPath;
}

}  // namespace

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

std::filesystem::path Settings::DatabaseFile() const {
  return files->Folder() / databaseName;
}

void Settings::Open() {
  try {
    std::error_code ignored;
    if (is_directory(DatabaseFile(), ignored)) throw SettingsDamaged("there is a folder with the same name");
    database = std::make_unique<SettingsDatabase>(DatabaseFile(), timeForOtherGame);
    values = database->ReadAll();
  } catch (const SettingsDamaged& damage) {
    database.reset();
    const std::filesystem::path newPath = SetAsideWithJournal(DatabaseFile());
    WriteLog(LogKind::Warning, fmt::format("The settings are damaged ({}). They were renamed to {}, and the game "
                                           "starts with default settings.",
                                           damage.what(), newPath.string()));
    database = std::make_unique<SettingsDatabase>(DatabaseFile(), timeForOtherGame);
  }
}

// Reads a database that can't be opened for writing. SQLite can't even read it then, because it would have to apply the
// journal first. So this opens a copy. The copy is in memory, because the disk may be full.
void Settings::ReadFromCopy() {
  char folder[] = "/dev/shm/buried-king-XXXXXX";
  if (!mkdtemp(folder)) return;
  try {
    const Files copy(folder);
    for (const char* name : {databaseName, journalName}) {
      if (files->Exists(name)) copy.Write(name, files->Read(name));
    }
    values = SettingsDatabase(copy.Folder() / databaseName, timeForOtherGame).ReadAll();
  } catch (const std::runtime_error& error) {
    WriteLog(LogKind::Warning, error.what());
  }
  std::filesystem::remove_all(folder);
  readOnlyValues = values;
}

// Tries again to open the database for writing. Another copy of the game may have changed it in the meantime. If so,
// its changes must not be overwritten.
void Settings::Reopen() {
  auto opened = std::make_unique<SettingsDatabase>(DatabaseFile(), std::chrono::milliseconds(0));
  if (opened->ReadAll() != readOnlyValues)
    throw FileError(fmt::format("{} was changed by another copy of the game", DatabaseFile().string()));
  files->FlushPending();  // writes the file with the device key, which couldn't be written either
  database = std::move(opened);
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
  changes.keys.emplace(key);
  hasNewChanges = true;
}

void Settings::DeleteAll() {
  values.clear();
  changes = {.deletesAll = true, .keys = {}};
  hasNewChanges = true;
}

bool Settings::Flush(Disk disk) {
  const bool isNecessary = disk == Disk::Wait ? changes.Any() : hasNewChanges;
  if (!isNecessary) return true;
  if (!files) return false;
  try {
    if (!database) Reopen();
    database->Write(changes, values, disk);
  } catch (const std::runtime_error& error) {
    ReportWriteError(error);
    return false;
  }
  canSave = true;
  hasNewChanges = false;
  if (disk == Disk::Wait) changes = {};
  return true;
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
