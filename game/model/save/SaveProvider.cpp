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
  if (auto old = TakeOldFile()) return old;
  return ReadOrBackUp(stored.Get());
}

std::optional<LoadedSave> SaveProvider::TakeOldFile() {
  auto old = ReadOrBackUp(oldFile.Take());
  if (!old) return {};

  // If there is also a stored save, somebody has played an older version of the game again. The old file was played
  // last, so it replaces the stored save.
  if (!stored.Get().empty()) BackUpBeforeSaving(stored.Get());

  // But the game server may know the old file from earlier, and would send back the newer save that it replaces. So the
  // old save gets something new: the ID of a reward that never existed.
  old->save->GrantedRewards.push_back(engine::UniqueId());
  return old;
}

// Returns nullopt if there is no text or it can't be read.
std::optional<LoadedSave> SaveProvider::ReadOrBackUp(const std::string& text) {
  if (text.empty()) return {};
  try {
    return LoadedSave{ReadSave(text), text};
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    BackUpBeforeSaving(text);
    return {};
  }
}

// Writing

void SaveProvider::Save(const save::PlayerSave& save) {
  while (!neededBackups.empty()) {
    WriteBackup(neededBackups.back());
    neededBackups.pop_back();
  }
  stored.Set(engine::ToJson(save::LocalPlayerSave{save}));
  oldFile.MarkAsTaken();  // its contents are in the stored save now, or in a backup if it couldn't be read
}

void SaveProvider::SwitchTo(const std::string& otherAccount) {
  if (!stored.Get().empty()) WriteBackup(stored.Get());
  stored.Set(otherAccount);
}

void SaveProvider::WriteBackup(const std::string& text) const {
  for (int number = 1;; ++number) {
    const std::string name = fmt::format("Save.backup-{}", number);
    if (files.ContentEquals(name, text)) return;  // already backed up
    if (!files.Exists(name)) return files.Write(name, text);
  }
}

bool SaveProvider::Flush(engine::Disk disk) {
  if (!engine::Settings::Current().Flush(disk)) return false;
  const bool areSettingsOnDisk = disk == engine::Disk::Wait;
  if (areSettingsOnDisk) oldFile.DeleteIfTaken();
  return true;
}

}  // namespace model
