#include "engine/data/SettingsFile.h"

#include <fmt/format.h>
#include <stdlib.h>

#include "engine/core/Log.h"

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

SettingsFile::SettingsFile(Files files) : files(std::move(files)) {
  try {
    valuesAtStart = Open();
  } catch (const FileError& error) {  // it can't be written. SettingsInUse is passed to the caller
    ReportFailure(error);
    valuesAtStart = ReadCopy();
  }
}

std::filesystem::path SettingsFile::Path() const {
  return files.Folder() / databaseName;
}

SettingsDatabase::Values SettingsFile::Open() {
  try {
    std::error_code ignored;
    if (is_directory(Path(), ignored)) throw SettingsDamaged("there is a folder with the same name");
    database = std::make_unique<SettingsDatabase>(Path(), timeForOtherGame);
    return database->ReadAll();
  } catch (const SettingsDamaged& damage) {
    database.reset();
    const std::filesystem::path newPath = SetAsideWithJournal(Path());
    WriteLog(LogKind::Warning, fmt::format("The settings are damaged ({}). They were renamed to {}, and the game "
                                           "starts with default settings.",
                                           damage.what(), newPath.string()));
    database = std::make_unique<SettingsDatabase>(Path(), timeForOtherGame);
    return {};
  }
}

// If SQLite can't write to a database, it can't even read it, because it would have to apply the journal first. So this
// reads a copy. The copy is in memory, because the disk may be full.
SettingsDatabase::Values SettingsFile::ReadCopy() const {
  SettingsDatabase::Values values;
  char copyFolder[] = "/dev/shm/buried-king-XXXXXX";
  if (!mkdtemp(copyFolder)) return values;
  try {
    const Files copy(copyFolder);
    for (const char* name : {databaseName, journalName}) {
      if (files.Exists(name)) copy.Write(name, files.Read(name));
    }
    values = SettingsDatabase(copy.Folder() / databaseName, timeForOtherGame).ReadAll();
  } catch (const std::runtime_error& error) {
    WriteLog(LogKind::Warning, error.what());
  }
  std::filesystem::remove_all(copyFolder);
  return values;
}

bool SettingsFile::Write(const SettingsDatabase::Changes& changes, const SettingsDatabase::Values& values, Disk disk) {
  try {
    if (!database) OpenAgain();
    database->Write(changes, values, disk);
    isWritable = true;
  } catch (const std::runtime_error& error) {
    ReportFailure(error);
  }
  return isWritable;
}

void SettingsFile::OpenAgain() {
  auto opened = std::make_unique<SettingsDatabase>(Path(), std::chrono::milliseconds(0));
  // Until now, this game couldn't write to the database. So if the values have changed since the start, another copy of
  // the game has changed them, and they must not be overwritten.
  if (opened->ReadAll() != valuesAtStart)
    throw FileError(fmt::format("{} was changed by another copy of the game", Path().string()));
  files.FlushPending();  // if the key of the encrypted settings couldn't be written either, this writes it first
  database = std::move(opened);
}

void SettingsFile::ReportFailure(const std::exception& error) {
  if (isWritable)
    WriteLog(LogKind::Warning, fmt::format("{}. The game continues, but nothing will be saved.", error.what()));
  isWritable = false;
}

}  // namespace engine
