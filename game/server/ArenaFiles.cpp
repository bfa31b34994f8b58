#include "game/server/ArenaFiles.h"

#include "game/online/ArenaRecords.h"
#include "game/server/RecordFiles.h"

namespace server {

static std::string FileOf(const std::string& owner, online::CharacterType hero) {
  return fmt::format("{}.arena.{}", owner, online::ToId(hero));
}

std::string ArenaFileOf(const DeviceSession& session, online::CharacterType hero) {
  return FileOf(session.account.id + "." + session.device, hero);
}

void KeepArenasWithSave(const engine::Files& files, const DeviceSession& session, bool isSaveNew) {
  for (const auto hero : {online::CharacterType::Dwarf, online::CharacterType::Drow}) {
    const std::string ofDevice = ArenaFileOf(session, hero), ofAccount = FileOf(session.account.id, hero);
    const bool hasOwnArena = HasRecord(files, ofDevice);  // false in the first session of a device
    if (isSaveNew && hasOwnArena)
      CopyRecord(files, ofDevice, ofAccount);
    else
      CopyRecord(files, ofAccount, ofDevice);
  }
}

}  // namespace server
