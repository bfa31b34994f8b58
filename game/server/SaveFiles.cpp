#include "game/server/SaveFiles.h"

#include <algorithm>

#include "engine/core/Log.h"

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

// Reads the progress of all saves again. This may change their marks. `Account::devices` also refers to saves by their
// marks, so it gets the new ones, too.
void UpdateProgress(const engine::Files& files, Account& account) {
  for (StoredSave& stored : account.saves) {
    try {
      const Progress progress = ProgressOf(files.Read(FileOf(account, stored.fileNumber)));
      for (auto& [id, device] : account.devices) {
        if (device.baseMark == stored.progress.mark) device.baseMark = progress.mark;
        if (device.sentMark == stored.progress.mark) device.sentMark = progress.mark;
      }
      stored.progress = progress;
    } catch (const std::exception&) {  // LoadCurrentSave logs this, should the save ever be needed
    }
  }
}

void Store(const engine::Files& files, Account& account, const std::string& save, const Progress& progress,
           int position) {
  const int fileNumber = FreeFileNumber(account.saves);
  files.Replace(FileOf(account, fileNumber), save);

  const auto hasSameMark = [&](const StoredSave& stored) { return stored.progress.mark == progress.mark; };
  std::erase_if(account.saves, hasSameMark);  // the new save replaces it
  account.saves.insert(account.saves.begin() + position, {fileNumber, progress});
  if (account.saves.size() > maxSaves) account.saves.pop_back();
}

}  // namespace

std::optional<std::string> LoadCurrentSave(const engine::Files& files, Account& account) {
  while (!account.saves.empty()) {
    const StoredSave& current = account.saves.front();
    try {
      const std::string save = files.Read(FileOf(account, current.fileNumber));
      // The list may come from an earlier version of the server, which read less from the same save.
      const bool isListOutdated = ProgressOf(save) != current.progress;
      if (isListOutdated) UpdateProgress(files, account);
      return save;
    } catch (const std::exception& error) {
      engine::WriteLog(engine::LogKind::Warning,
                       fmt::format("Can't read a save of player {}: {}", account.id, error.what()));
    }
    account.saves.erase(account.saves.begin());
  }
  return {};
}

void StoreAsCurrent(const engine::Files& files, Account& account, const std::string& save, const Progress& progress,
                    engine::DateTime now) {
  const bool wasCurrent = !account.saves.empty() && account.saves.front().progress.mark == progress.mark;
  Store(files, account, save, progress, 0);
  // Devices recognise by this time stamp that there is another current save. So it always increases, even if the clock
  // was set back.
  if (!wasCurrent) account.lastModified = std::max(now.UnixMilliseconds(), account.lastModified + 1);
}

void StoreAsBackup(const engine::Files& files, Account& account, const std::string& save, const Progress& progress) {
  Store(files, account, save, progress, 1);
}

}  // namespace server
