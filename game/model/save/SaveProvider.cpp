#include "game/model/save/SaveProvider.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/data/UniqueId.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/foundation/Texts.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"

namespace model {

namespace {

constexpr const char* oldFileName = "Save";

const foundation::Preference<std::string> stored{"local_player_save"};
// Checksum of the old file that was imported.
const foundation::Preference<std::string> importedChecksum{"old_save_taken"};

}  // namespace

// Reading

// Older versions and the server save the account without an enclosing record.
std::unique_ptr<save::PlayerSave> ReadSave(const std::string& text) {
  const engine::JsonDocument document(text);
  const engine::JsonValue account = document.Root().Member("save").value_or(document.Root());
  if (const auto version = account.Member("ver"); version && version->Integer() > saveVersion)
    throw NewerSave(engine::Translate("uilabel_fault_newersave"));
  auto save = std::make_unique<save::PlayerSave>();
  engine::Read(account, *save);
  return save;
}

std::unique_ptr<save::PlayerSave> SaveProvider::Read(const std::string& text) {
  auto save = ReadSave(text);
  lastRead = text;
  return save;
}

std::unique_ptr<save::PlayerSave> SaveProvider::TryToRead(const std::string& text) {
  if (text.empty()) return nullptr;
  try {
    return Read(text);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    pendingBackups.push_back(text);
    return nullptr;
  }
}

std::unique_ptr<save::PlayerSave> SaveProvider::LoadLocalSave() {
  if (auto old = ImportOldFile()) return old;
  return TryToRead(stored.Get());
}

std::unique_ptr<save::PlayerSave> SaveProvider::ImportOldFile() {
  if (!files.Exists(oldFileName)) return nullptr;
  try {
    oldFile = files.Read(oldFileName);
  } catch (const engine::FileError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    return nullptr;
  }
  if (importedChecksum.Get() == foundation::CreateMD5(oldFile)) return nullptr;
  auto old = TryToRead(oldFile);
  if (!old) return nullptr;
  if (!stored.Get().empty()) pendingBackups.push_back(stored.Get());
  // Makes this save look new. Otherwise, a game server that has seen it before would send back the newer save.
  old->GrantedRewards.push_back(engine::UniqueId());
  return old;
}

// Writing

void SaveProvider::Save(const save::PlayerSave& save) {
  while (!pendingBackups.empty()) {
    WriteBackup(pendingBackups.back());
    pendingBackups.pop_back();
  }
  stored.Set(engine::ToJson(save::LocalPlayerSave{save}));
  if (!oldFile.empty()) importedChecksum.Set(foundation::CreateMD5(oldFile));
}

void SaveProvider::Replace(const std::string& newSave) {
  if (!stored.Get().empty()) WriteBackup(stored.Get());
  stored.Set(newSave);
}

void SaveProvider::WriteBackup(const std::string& text) const {
  for (int number = 1;; ++number) {
    const std::string name = fmt::format("Save.backup-{}", number);
    if (files.ContentEquals(name, text)) return;
    if (!files.Exists(name)) return files.Write(name, text);
  }
}

bool SaveProvider::Flush(engine::Disk disk) {
  if (!engine::Settings::Current().Flush(disk)) return false;
  if (disk == engine::Disk::Wait && !oldFile.empty()) DeleteOldFile();
  return true;
}

// If the file can't be deleted, its checksum prevents it from being imported again over newer progress.
void SaveProvider::DeleteOldFile() {
  if (importedChecksum.Get() != foundation::CreateMD5(oldFile)) return;
  oldFile.clear();
  try {
    files.Delete(oldFileName);
    importedChecksum.Set({});
  } catch (const engine::FileError& error) {
    LOG_ERROR("{}", error.what());
  }
}

}  // namespace model
