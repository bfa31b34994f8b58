#include "game/server/Saves.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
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

const std::string& MarkOf(const StoredSave& save) {
  return save.progress.mark;
}

// Whether the device is back at an earlier save, because it has lost the latest progress.
bool HasGoneBack(const Account& account, const std::string& base, const Progress& sent) {
  const bool isEarlierSave = std::ranges::find(account.saves, sent.mark, MarkOf) != account.saves.end();

  // The player may also have undone a change: for example, they have swapped two skills, and then swapped them back. In
  // this case, the device had the current save, and has written this one later.
  const Progress& current = account.saves.front().progress;
  const bool isUndoneChange = base == current.mark && sent.lastPlayed > current.lastPlayed;
  return isEarlierSave && !isUndoneChange;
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
  const std::optional<std::string> currentSave = LoadCurrent(account);  // must come first, because it may update marks
  std::string& base = account.devices.GetOrCreate(device).base;
  const Progress sent = ProgressOf(deviceSave);
  const auto continueWithDevice = [&] {
    MakeCurrent(account, deviceSave, sent, now);
    base = sent.mark;
    return std::nullopt;
  };
  if (!currentSave) return continueWithDevice();

  const Progress current = account.saves.front().progress;
  if (current.version > sent.version) throw RequestError{426};

  // Nobody has played. The save of the device replaces the current one all the same, because its timers may be newer.
  if (sent.mark == current.mark) return continueWithDevice();

  // The player hasn't played on this device.
  if (sent.mark == base || HasGoneBack(account, base, sent)) return currentSave;

  // They have only played on this device.
  if (current.mark == base) return continueWithDevice();

  // They have played on both. If the progress is the same, the save that has arrived last wins.
  if (HasLessProgress(sent, current)) {
    constexpr int afterCurrent = 1;
    Store(account, deviceSave, sent, afterCurrent);  // as a backup
    return currentSave;
  }
  ReleaseRewards(account, current, sent);
  return continueWithDevice();
}

std::optional<std::string> Saves::FindSaveFromOtherDevice(Account& account, const std::string& device) const {
  const std::string& base = account.devices.GetOrCreate(device).base;
  const bool isUnchanged = !account.saves.empty() && account.saves.front().progress.mark == base;
  return isUnchanged ? std::nullopt : LoadCurrent(account);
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
