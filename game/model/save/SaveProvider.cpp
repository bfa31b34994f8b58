#include "game/model/save/SaveProvider.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/data/UniqueId.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/foundation/Texts.h"
#include "game/model/account/EarlierSaves.h"
#include "game/model/save/Save.h"

namespace model {

namespace {

constexpr const char* oldName = "Save";

const foundation::Preference<std::string> stored{"local_player_save"};
const foundation::Preference<std::string> taken{"old_save_taken"};  // checksum of the old file that was imported

}  // namespace

// Reading

// Older versions and the server save the account without an enclosing record.
std::unique_ptr<save::PlayerSave> ReadSave(const std::string& written) {
  const engine::JsonDocument document(written);
  const engine::JsonValue account = document.Root().Member("save").value_or(document.Root());
  if (const auto version = account.Member("ver"); version && version->Integer() > saveVersion)
    throw NewerSave(engine::Translate("uilabel_fault_newersave"));
  auto save = std::make_unique<save::PlayerSave>();
  engine::Read(account, *save);
  return save;
}

std::unique_ptr<save::PlayerSave> SaveProvider::Read(const std::string& written) {
  auto save = ReadSave(written);
  current = written;
  return save;
}

std::unique_ptr<save::PlayerSave> SaveProvider::TryToRead(const std::string& written) {
  if (written.empty()) return nullptr;
  try {
    return Read(written);
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    copies.push_back(written);
    return nullptr;
  }
}

std::unique_ptr<save::PlayerSave> SaveProvider::LoadLocalSave() {
  if (auto old = TakeOldFile()) return old;
  return TryToRead(stored.Get());
}

std::unique_ptr<save::PlayerSave> SaveProvider::TakeOldFile() {
  if (!files.Exists(oldName)) return nullptr;
  try {
    oldFile = files.Read(oldName);
  } catch (const engine::FileError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    return nullptr;
  }
  if (taken.Get() == foundation::CreateMD5(oldFile)) return nullptr;
  auto old = TryToRead(oldFile);
  if (!old) return nullptr;
  if (!stored.Get().empty()) copies.push_back(stored.Get());
  // Makes this save look new. Otherwise, a game server that has seen it before would send back the newer save.
  old->GrantedRewards.push_back(engine::UniqueId());
  return old;
}

// Writing

void SaveProvider::Save(const save::PlayerSave& save) {
  for (; !copies.empty(); copies.pop_back()) WriteCopy(copies.back());
  stored.Set(engine::ToJson(save::LocalPlayerSave{save}));
  if (!oldFile.empty()) taken.Set(foundation::CreateMD5(oldFile));
}

void SaveProvider::Replace(const std::string& other) {
  if (!stored.Get().empty()) WriteCopy(stored.Get());
  stored.Set(other);
}

void SaveProvider::WriteCopy(const std::string& text) const {
  for (int number = 1;; ++number) {
    const std::string name = fmt::format("Save.backup-{}", number);
    if (files.Holds(name, text)) return;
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
  if (taken.Get() != foundation::CreateMD5(oldFile)) return;
  oldFile.clear();
  try {
    files.Delete(oldName);
    taken.Set({});
  } catch (const engine::FileError& error) {
    LOG_ERROR("{}", error.what());
  }
}

}  // namespace model
