#include "game/server/Saves.h"

#include <algorithm>
#include <set>

#include "game/server/CompareSaves.h"
#include "game/server/RequestError.h"
#include "game/server/SaveFiles.h"

namespace server {

namespace {

// Compares the experience, and if it is the same, the number of the player's actions. Both only change when somebody
// plays. Everything else could also change on its own, for example by the gifts of a new day.
bool HasLessProgress(const Progress& a, const Progress& b) {
  if (a.experience != b.experience) return a.experience < b.experience;
  return a.actions < b.actions;
}

// Makes rewards available again that only the replaced save had received. Uses a set because a malicious save can list
// hundreds of thousands of rewards. Comparing each with all others would block the server.
void ReleaseRewards(Account& account, const Progress& replaced, const Progress& winning) {
  const std::set<std::string_view> kept(winning.rewards.begin(), winning.rewards.end());
  for (const std::string& id : replaced.rewards)
    if (!kept.contains(id)) account.consumed.Remove(id);
}

// Devices recognise by this time stamp that there is another current save. So it always increases, even if the clock
// was set back.
void UpdateLastModified(Account& account, const Progress& nextSave, engine::DateTime now) {
  const bool isSameSave = !account.saves.empty() && account.saves.front().progress.mark == nextSave.mark;
  if (!isSameSave) account.lastModified = std::max(now.UnixMilliseconds(), account.lastModified + 1);
}

}  // namespace

std::optional<std::string> Saves::Resolve(Account& account, const std::string& device, const std::string& deviceSave,
                                          engine::DateTime now) const {
  const Progress sent = ProgressOf(deviceSave);
  std::string& baseMark = account.devices.GetOrCreate(device).baseMark;

  if (const std::optional<std::string> currentSave = LoadCurrentSave(files, account)) {
    const Progress current = account.saves.front().progress;
    if (current.version > sent.version) throw RequestError{426};

    switch (CompareSaves(sent, baseMark, account.saves)) {
      case DeviceSave::Older:
        return currentSave;
      case DeviceSave::Diverged:
        // If both have the same progress, the save of the device wins, because it has arrived last.
        if (HasLessProgress(sent, current)) {
          StoreAsBackup(files, account, deviceSave, sent);
          return currentSave;
        }
        ReleaseRewards(account, current, sent);
        break;
      case DeviceSave::Newer:
      case DeviceSave::Same:  // it replaces the current save all the same, because its timers may be newer
        break;
    }
  }

  // The player continues with the save of the device.
  UpdateLastModified(account, sent, now);
  StoreAsCurrent(files, account, deviceSave, sent);
  baseMark = sent.mark;
  return {};
}

std::optional<std::string> Saves::LoadIfChanged(Account& account, const std::string& device) const {
  const std::string& baseMark = account.devices.GetOrCreate(device).baseMark;
  const bool isUnchanged = !account.saves.empty() && account.saves.front().progress.mark == baseMark;
  return isUnchanged ? std::nullopt : LoadCurrentSave(files, account);
}

void Saves::OnSessionStarted(Account& account, const std::string& device, bool wasCurrentSaveSent) const {
  account.devices.GetOrCreate(device).nextBaseMark = wasCurrentSaveSent ? account.saves.front().progress.mark : "";
}

void Saves::OnSessionEnded(Account& account, const std::string& device) const {
  Device& record = account.devices.GetOrCreate(device);
  if (record.nextBaseMark.empty()) return;
  record.baseMark = record.nextBaseMark;
  record.nextBaseMark.clear();
}

}  // namespace server
