#include "game/model/save/SaveProvider.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/data/UniqueId.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"

namespace model {

static const foundation::Preference<std::string> stored{"local_player_save"};

// Reading

std::unique_ptr<save::PlayerSave> ReadSave(const std::string& text) {
  const engine::JsonDocument document(text);
  // Older versions and the server save the account without an enclosing record.
  const engine::JsonValue account = document.Root().Member("save").value_or(document.Root());
  if (const auto version = account.Member("ver"); version && version->Integer() > saveVersion)
    throw NewerSave(engine::Translate("uilabel_fault_newersave"));
  auto save = std::make_unique<save::PlayerSave>();
  engine::Read(account, *save);
  return save;
}

std::optional<LoadedSave> SaveProvider::LoadLocalSave() {
  if (auto imported = ImportFile()) return imported;
  return ReadOrBackUp(stored.Get());
}

std::optional<LoadedSave> SaveProvider::ImportFile() {
  auto imported = ReadOrBackUp(file.Read());
  if (!imported) return {};
  BackUpBeforeStoring(stored.Get());  // the imported save replaces it

  // The game server recognises saves that it has had before. It would conclude that this device has lost its latest
  // progress, and send that back. To prevent this, the save gets something new: the ID of a reward that never existed.
  imported->save->GrantedRewards.push_back(engine::UniqueId());
  return imported;
}

// Returns nullopt if there is no text or it can't be read.
std::optional<LoadedSave> SaveProvider::ReadOrBackUp(const std::string& text) {
  if (text.empty()) return {};
  try {
    return LoadedSave{ReadSave(text), text};
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    BackUpBeforeStoring(text);
    return {};
  }
}

// Writing

void SaveProvider::BackUpBeforeStoring(const std::string& text) {
  if (!text.empty()) neededBackups.push_back(text);
}

void SaveProvider::Store(const save::PlayerSave& save) {
  for (const std::string& text : neededBackups) WriteBackup(text);
  neededBackups.clear();
  stored.Set(engine::ToJson(save::LocalPlayerSave{save}));
  file.MarkAsImported();  // its contents are in the settings now, or in a backup if they couldn't be read
}

void SaveProvider::WriteBackup(const std::string& text) const {
  for (int number = 1;; ++number) {
    const std::string name = fmt::format("Save.backup-{}", number);
    if (files.ContentEquals(name, text)) return;  // already backed up
    if (!files.Exists(name)) return files.Write(name, text);
  }
}

bool SaveProvider::Flush(engine::Disk disk) {
  const bool isWritten = engine::Settings::Current().Flush(disk);
  const bool isOnDisk = isWritten && disk == engine::Disk::Wait;
  if (isOnDisk) file.DeleteIfImported();
  return isWritten;
}

void SaveProvider::SwitchTo(const std::string& otherAccount) {
  WriteBackup(stored.Get());
  stored.Set(otherAccount);
}

}  // namespace model
