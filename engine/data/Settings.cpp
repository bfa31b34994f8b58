/*
 * Keeps all settings in a map in memory and records which of them still have to be written. Set
 * and DeleteAll change the map and the record, and Flush hands both to the settings file. Secrets
 * take the same path, but are encrypted before Set and decrypted after Get.
 */
#include "engine/data/Settings.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/core/PerWorld.h"

namespace engine {

Settings::Settings() = default;

Settings::Settings(const std::filesystem::path& folder) {
  const Files files(folder);
  file.emplace(files);
  values = file->ValuesAtStart();
  // Only after the settings file is locked; otherwise two copies of the game would each create a key.
  deviceKey = DeviceKey(files);
  current = this;
}

Settings::~Settings() {
  if (current == this) current = nullptr;
  // An exception that leaves a destructor would end the program, so a failure is only logged.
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
  // Setting the same value again causes no write. A new key counts as a change even if its value
  // is empty, because Has now finds it.
  if (!isNew && entry->second == value) return;
  entry->second = std::move(value);
  changes.keys.emplace(key);
  hasNewChanges = true;
}

void Settings::DeleteAll() {
  values.clear();
  // Forgets the keys recorded so far. Their values are gone, and SettingsDatabase::Write would
  // throw when it looks them up.
  changes = {.deletesAll = true, .keys = {}};
  hasNewChanges = true;
}

bool Settings::Flush(Disk disk) {
  // A flush that waits also writes what earlier ones wrote without waiting, because a power cut could still undo that.
  const bool isNecessary = disk == Disk::Wait ? changes.Any() : hasNewChanges;
  if (!isNecessary) return true;
  if (!file || !file->Write(changes, values, disk)) return false;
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
  // An empty value is stored unencrypted, and GetSecret returns it without trying to decrypt it.
  Set(key, value.empty() ? std::string() : deviceKey.Encrypt(value, key));
}

}  // namespace engine
