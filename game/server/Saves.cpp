#include "game/server/Saves.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "game/server/RequestError.h"

namespace server {

namespace {

constexpr size_t maxSaves = 10;

std::string FileOf(const Account& account, int place) {
  return fmt::format("{}.{}.save", account.id, place);
}

int FreePlace(const std::vector<StoredSave>& saves) {
  int place = 0;
  while (std::ranges::find(saves, place, &StoredSave::place) != saves.end()) ++place;
  return place;
}

const std::string& MarkOf(const StoredSave& save) {
  return save.progress.mark;
}

// Whether the player has played on a device since the server last saw it. `knownMark` is that of the save which the
// device had then, `sent` is the save that it has now.
bool HasPlayed(const Account& account, const std::string& knownMark, const Progress& sent) {
  if (sent.mark == knownMark) return false;
  const bool isEarlierSave = std::ranges::find(account.saves, sent.mark, MarkOf) != account.saves.end();
  if (!isEarlierSave) return true;

  // The save is the same as an earlier one. If the device had the current save before, and has written this one later,
  // the player has undone a change, such as a swap of skills. Otherwise, the device has only gone back to an old save.
  const Progress& current = account.saves.front().progress;
  return knownMark == current.mark && sent.lastPlayed > current.lastPlayed;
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
  const std::optional<std::string> currentSave = LoadCurrent(account);  // must come first, because it may change marks
  std::string& knownMark = account.devices.GetOrCreate(device).knownMark;
  const Progress sent = ProgressOf(deviceSave);
  const auto continueWithDeviceSave = [&]() -> std::optional<std::string> {
    MakeCurrent(account, deviceSave, sent, now);
    knownMark = sent.mark;
    return {};
  };

  if (!currentSave) return continueWithDeviceSave();
  const Progress current = account.saves.front().progress;
  if (current.version > sent.version) throw RequestError{426};
  if (sent.mark == current.mark) return continueWithDeviceSave();  // nobody has played

  const bool hasPlayedHere = HasPlayed(account, knownMark, sent);
  const bool hasPlayedElsewhere = knownMark != current.mark;
  if (!hasPlayedHere) return currentSave;
  if (!hasPlayedElsewhere) return continueWithDeviceSave();

  if (HasLessProgress(sent, current)) {
    constexpr size_t afterCurrent = 1;
    Store(account, deviceSave, sent, afterCurrent);
    return currentSave;
  }
  ReleaseRewards(account, current, sent);
  return continueWithDeviceSave();
}

std::optional<std::string> Saves::FindSaveFromOtherDevice(Account& account, const std::string& device) const {
  const std::string& knownMark = account.devices.GetOrCreate(device).knownMark;
  const bool hasCurrentSave = !account.saves.empty() && account.saves.front().progress.mark == knownMark;
  return hasCurrentSave ? std::nullopt : LoadCurrent(account);
}

// Files

std::optional<std::string> Saves::LoadCurrent(Account& account) const {
  while (!account.saves.empty()) {
    const StoredSave& current = account.saves.front();
    try {
      const std::string save = files.Read(FileOf(account, current.place));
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

// If a new version of the game stores more in its saves, the same save gets another mark. Then all marks in the account
// are replaced by the new ones.
void Saves::UpdateMarks(Account& account) const {
  for (StoredSave& stored : account.saves) {
    try {
      const Progress progress = ProgressOf(files.Read(FileOf(account, stored.place)));
      for (auto& [id, device] : account.devices) {
        if (device.knownMark == stored.progress.mark) device.knownMark = progress.mark;
        if (device.sentMark == stored.progress.mark) device.sentMark = progress.mark;
      }
      stored.progress = progress;
    } catch (const std::exception&) {  // LoadCurrent logs this, should the save ever be needed
    }
  }
}

void Saves::MakeCurrent(Account& account, const std::string& save, const Progress& progress,
                        engine::DateTime now) const {
  const bool isCurrent = !account.saves.empty() && account.saves.front().progress.mark == progress.mark;
  if (!isCurrent) account.lastModified = std::max(now.UnixMilliseconds(), account.lastModified + 1);
  Store(account, save, progress, 0);
}

// Adds the save to the list in the account. The lower its rank, the sooner it is used; 0 is the current save.
void Saves::Store(Account& account, const std::string& save, const Progress& progress, size_t rank) const {
  const int place = FreePlace(account.saves);
  files.Replace(FileOf(account, place), save);

  const auto same = std::ranges::find(account.saves, progress.mark, MarkOf);
  if (same != account.saves.end()) account.saves.erase(same);
  rank = std::min(rank, account.saves.size());
  account.saves.insert(account.saves.begin() + static_cast<std::ptrdiff_t>(rank), {place, progress});
  if (account.saves.size() > maxSaves) account.saves.pop_back();
}

}  // namespace server
