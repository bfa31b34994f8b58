#include "game/server/Saves.h"

#include <algorithm>

#include "game/server/CompareSaves.h"
#include "game/server/RequestError.h"
#include "game/server/Rewards.h"
#include "game/server/SaveFiles.h"

namespace server {

namespace {

// Compares how long somebody has played, and if that is the same, the number of the player's actions. Both only change
// when somebody plays. Everything else could also change on its own, for example by the gifts of a new day.
bool HasLessProgress(const Progress& a, const Progress& b) {
  if (a.playTime != b.playTime) return a.playTime < b.playTime;
  return a.actions < b.actions;
}

}  // namespace

std::optional<std::string> ReceiveSave(const engine::Files& files, Account& account, const std::string& deviceId,
                                       const std::string& save, engine::DateTime now) {
  const Progress sent = ProgressOf(save);
  Device& device = account.devices.GetOrCreate(deviceId);

  if (const std::optional<std::string> currentSave = LoadCurrentSave(files, account)) {
    const Progress current = account.saves.front().progress;
    // A game that was just updated still sends a save of the old version, but can read newer ones. Games from before
    // `saveVersion` don't send it: they can read saves of the version that they have sent.
    const int newestReadable = std::max(sent.version, device.saveVersion);
    if (current.version > newestReadable) throw RequestError{426, "a newer version of the game has saved"};

    switch (FindLatestSave(sent, device.baseMark, account.saves)) {
      case LatestSave::Sent:
        break;
      case LatestSave::Current:
        return currentSave;  // EndSession updates `baseMark`, once it is certain that the device has received this save
      case LatestSave::Both:
        // The player continues with the save that has more progress. If both have the same, it is the sent one.
        if (HasLessProgress(sent, current)) {
          StoreAsBackup(files, account, save, sent);
          return currentSave;
        }
        ReopenRewards(account, current, sent);
        break;
    }
  }

  StoreAsCurrent(files, account, save, sent, now);
  device.baseMark = sent.mark;  // now, this device and the server have the same save
  return {};
}

}  // namespace server
