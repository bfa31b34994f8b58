#include "game/model/save/SaveProvider.h"

#include "engine/data/Settings.h"
#include "engine/data/UniqueId.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/model/save/ReadSave.h"
#include "game/model/save/Save.h"

namespace model {

static const foundation::Preference<std::string> stored{"local_player_save"};

// Loading

std::optional<LoadedSave> SaveProvider::LoadLocalSave() {
  std::optional<LoadedSave> imported = ReadOrBackUp(file.Read());
  if (!imported) return ReadOrBackUp(stored.Get());

  backups.WriteLater(stored.Get());  // because the imported save is going to replace it

  // The game server recognises saves that it has received before. If this is one of them, the server would send the
  // latest one back, and undo the import. With a new ID, it is a new save.
  imported->save->importID = engine::UniqueId();
  return imported;
}

// Returns nullopt if there is no text or it can't be read.
std::optional<LoadedSave> SaveProvider::ReadOrBackUp(const std::string& text) {
  if (text.empty()) return {};
  try {
    return LoadedSave{ReadSave(text), text};
  } catch (const engine::JsonError& error) {
    LOG_ERROR("Error while loading the local save: {}", error.what());
    backups.WriteLater(text);
    return {};
  }
}

// Saving

void SaveProvider::Store(const save::PlayerSave& save) {
  backups.WritePending();
  stored.Set(engine::ToJson(save::LocalPlayerSave{save}));
  // If there is a file "Save", it is no longer needed: its contents are in the settings now, or in a backup.
  file.MarkAsImported();
}

bool SaveProvider::Flush(engine::Disk disk) {
  const bool isWritten = engine::Settings::Current().Flush(disk);
  const bool isSafe = isWritten && disk == engine::Disk::Wait;  // even from a power cut
  if (isSafe) file.DeleteIfImported();
  return isWritten;
}

void SaveProvider::SwitchTo(const std::string& otherAccount) {
  backups.Write(stored.Get());
  stored.Set(otherAccount);
}

}  // namespace model
