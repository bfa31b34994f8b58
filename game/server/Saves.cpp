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

// How the save of a device compares with the current save.
enum class Comparison {
  Same,
  Ahead,    // the player has played on this device
  Behind,   // the player has played on other devices
  Diverged  // both
};

// Whether the player has played on a device. `sent` is its save now, and `knownMark` is the mark of the one before.
bool HasPlayed(const Account& account, const std::string& knownMark, const Progress& sent) {
  if (sent.mark == knownMark) return false;
  const bool isNew = std::ranges::find(account.saves, sent.mark, MarkOf) == account.saves.end();
  if (isNew) return true;

  // The server has had the same save before. There are two possible reasons:
  // - The player has undone a change. For example, they have swapped two skills, and then swapped them back. In this
  //   case, the device had the current save, and has written this one later.
  // - The device has gone back to an old save without being played on.
  const Progress& current = account.saves.front().progress;
  const bool hadCurrentSave = knownMark == current.mark;
  const bool isWrittenLater = sent.lastPlayed > current.lastPlayed;
  return hadCurrentSave && isWrittenLater;
}

Comparison Compare(const Account& account, const std::string& knownMark, const Progress& sent) {
  const Progress& current = account.saves.front().progress;
  if (sent.mark == current.mark) return Comparison::Same;
  if (!HasPlayed(account, knownMark, sent)) return Comparison::Behind;

  const bool hasPlayedElsewhere = knownMark != current.mark;
  return hasPlayedElsewhere ? Comparison::Diverged : Comparison::Ahead;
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

  if (currentSave) {
    const Progress current = account.saves.front().progress;
    if (current.version > sent.version) throw RequestError{426};

    const Comparison comparison = Compare(account, knownMark, sent);
    if (comparison == Comparison::Behind) return currentSave;
    if (comparison == Comparison::Diverged) {
      if (HasLessProgress(sent, current)) {
        constexpr size_t afterCurrent = 1;
        Store(account, deviceSave, sent, afterCurrent);  // as a backup
        return currentSave;
      }
      ReleaseRewards(account, current, sent);
    }
  }

  // The player continues with the save of this device.
  MakeCurrent(account, deviceSave, sent, now);
  knownMark = sent.mark;
  return {};
}

std::optional<std::string> Saves::FindSaveFromOtherDevice(Account& account, const std::string& device) const {
  const std::string& knownMark = account.devices.GetOrCreate(device).knownMark;
  const bool hasCurrentSave = !account.saves.empty() && account.saves.front().progress.mark == knownMark;
  return hasCurrentSave ? std::nullopt : LoadCurrent(account);
}

void Saves::OnSessionStarted(Account& account, const std::string& device, bool wasCurrentSaveSent) const {
  account.devices.GetOrCreate(device).sentMark = wasCurrentSaveSent ? account.saves.front().progress.mark : "";
}

void Saves::OnSessionEnded(Account& account, const std::string& device) const {
  Device& record = account.devices.GetOrCreate(device);
  if (record.sentMark.empty()) return;
  record.knownMark = record.sentMark;
  record.sentMark.clear();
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

// Writes the save to a file and inserts it into the account's list, in which the current save comes first. If the list
// has a save with the same mark, the new one replaces it.
void Saves::Store(Account& account, const std::string& save, const Progress& progress, size_t position) const {
  const int fileNumber = FreeFileNumber(account.saves);
  files.Replace(FileOf(account, fileNumber), save);

  const auto same = std::ranges::find(account.saves, progress.mark, MarkOf);
  if (same != account.saves.end()) account.saves.erase(same);
  position = std::min(position, account.saves.size());
  account.saves.insert(account.saves.begin() + static_cast<std::ptrdiff_t>(position), {fileNumber, progress});
  if (account.saves.size() > maxSaves) account.saves.pop_back();
}

}  // namespace server
