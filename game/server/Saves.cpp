#include "game/server/Saves.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "game/server/CompareSaves.h"
#include "game/server/RequestError.h"

namespace server {

namespace {

constexpr size_t maxSaves = 10;

std::string FileOf(const Account& account, int fileNumber) {
  return fmt::format("{}.{}.save", account.id, fileNumber);
}

int FreeFileNumber(const std::vector<StoredSave>& saves) {
  int number = 0;
  while (std::ranges::find(saves, number, &StoredSave::fileNumber) != saves.end()) ++number;
  return number;
}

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

}  // namespace

std::optional<std::string> Saves::Resolve(Account& account, const std::string& device, const std::string& deviceSave,
                                          engine::DateTime now) const {
  const Progress sent = ProgressOf(deviceSave);
  std::string& base = account.devices.GetOrCreate(device).base;

  if (const std::optional<std::string> currentSave = LoadCurrent(account)) {
    const Progress current = account.saves.front().progress;
    if (current.version > sent.version) throw RequestError{426};

    switch (CompareSaves(sent, base, account.saves)) {
      case DeviceSave::Same:  // it replaces the current save all the same, because its timers may be newer
      case DeviceSave::Newer:
        break;
      case DeviceSave::Older:
        return currentSave;
      case DeviceSave::Diverged:
        // If both have the same progress, the save of the device wins, because it has arrived last.
        if (HasLessProgress(sent, current)) {
          KeepAsBackup(account, deviceSave, sent);
          return currentSave;
        }
        ReleaseRewards(account, current, sent);
        break;
    }
  }

  // The player continues with the save of the device.
  MakeCurrent(account, deviceSave, sent, now);
  base = sent.mark;
  return {};
}

std::optional<std::string> Saves::FindSaveFromOtherDevice(Account& account, const std::string& device) const {
  const std::string& base = account.devices.GetOrCreate(device).base;
  const bool isBase = !account.saves.empty() && account.saves.front().progress.mark == base;
  return isBase ? std::nullopt : LoadCurrent(account);
}

void Saves::OnSessionStarted(Account& account, const std::string& device, bool wasCurrentSaveSent) const {
  account.devices.GetOrCreate(device).nextBase = wasCurrentSaveSent ? account.saves.front().progress.mark : "";
}

void Saves::OnSessionEnded(Account& account, const std::string& device) const {
  Device& record = account.devices.GetOrCreate(device);
  if (record.nextBase.empty()) return;
  record.base = record.nextBase;
  record.nextBase.clear();
}

// Files

std::optional<std::string> Saves::LoadCurrent(Account& account) const {
  while (!account.saves.empty()) {
    const StoredSave& current = account.saves.front();
    try {
      const std::string save = files.Read(FileOf(account, current.fileNumber));
      if (ProgressOf(save) != current.progress) UpdateMarks(account);
      return save;
    } catch (const std::exception& error) {
      engine::WriteLog(engine::LogKind::Warning,
                       fmt::format("Can't read a save of player {}: {}", account.id, error.what()));
    }
    account.saves.erase(account.saves.begin());
  }
  return {};
}

// A mark is a digest of what this version of the game reads from a save. If a new version reads more, the same save
// gets another mark. Then all marks in the account are replaced by the new ones.
void Saves::UpdateMarks(Account& account) const {
  for (StoredSave& stored : account.saves) {
    try {
      const Progress progress = ProgressOf(files.Read(FileOf(account, stored.fileNumber)));
      for (auto& [id, device] : account.devices) {
        if (device.base == stored.progress.mark) device.base = progress.mark;
        if (device.nextBase == stored.progress.mark) device.nextBase = progress.mark;
      }
      stored.progress = progress;
    } catch (const std::exception&) {  // LoadCurrent logs this, should the save ever be needed
    }
  }
}

void Saves::MakeCurrent(Account& account, const std::string& save, const Progress& progress,
                        engine::DateTime now) const {
  // Devices recognise by this time stamp that there is another current save. So it always increases, even if the clock
  // was set back.
  const bool isCurrent = !account.saves.empty() && account.saves.front().progress.mark == progress.mark;
  if (!isCurrent) account.lastModified = std::max(now.UnixMilliseconds(), account.lastModified + 1);
  Store(account, save, progress, 0);
}

void Saves::KeepAsBackup(Account& account, const std::string& save, const Progress& progress) const {
  Store(account, save, progress, 1);  // after the current save
}

// Writes the save to a file and inserts it into the account's list, in which the current save comes first. Replaces a
// save with the same mark if the list has one.
void Saves::Store(Account& account, const std::string& save, const Progress& progress, int position) const {
  const int fileNumber = FreeFileNumber(account.saves);
  files.Replace(FileOf(account, fileNumber), save);

  std::erase_if(account.saves, [&](const StoredSave& stored) { return stored.progress.mark == progress.mark; });
  account.saves.insert(account.saves.begin() + position, {fileNumber, progress});
  if (account.saves.size() > maxSaves) account.saves.pop_back();
}

}  // namespace server
