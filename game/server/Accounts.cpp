#include "game/server/Accounts.h"

#include <set>
#include <tuple>

#include "engine/data/Signer.h"
#include "game/server/RecordFiles.h"

namespace server {

namespace {

constexpr size_t maxSaves = 10;

std::string FileOf(const std::string& id, int place) {
  return fmt::format("{}.{}.save", id, place);
}

struct NameOwner {
  std::string player;
  MEMBERS(player)
};
std::string FileOfName(const std::string& name) {
  return "name." + engine::DigestOf(name).substr(0, 16);
}

auto FindMark(std::vector<StoredSave>& saves, const std::string& mark) {
  return std::ranges::find(saves, mark, [](const StoredSave& save) { return save.progress.mark; });
}

// Makes rewards available again that only the replaced save had received. Uses a set because a malicious save can list
// hundreds of thousands of rewards. Comparing each with all others would block the server.
void ReleaseRewards(Account& account, const Progress& replaced, const Progress& winning) {
  const std::set<std::string_view> kept(winning.rewards.begin(), winning.rewards.end());
  for (const std::string& id : replaced.rewards)
    if (!kept.contains(id)) account.consumed.Remove(id);
}

int FreePlace(const std::vector<StoredSave>& saves) {
  int place = 0;
  while (std::ranges::find(saves, place, &StoredSave::place) != saves.end()) ++place;
  return place;
}

}  // namespace

std::optional<Account> Accounts::Load(const std::string& id) const {
  return LoadRecord<Account>(files, id);
}

void Accounts::Save(const Account& account) const {
  SaveRecord(files, account.id, account);
}

std::optional<std::string> Accounts::LoadNewestSave(Account& account) const {
  while (!account.saves.empty()) {
    const StoredSave& newest = account.saves.front();
    try {
      const std::string save = files.Read(FileOf(account.id, newest.place));
      if (ProgressOf(save) != newest.progress) UpdateMarks(account);
      return save;
    } catch (const std::exception& error) {
      engine::WriteLog(engine::LogKind::Warning,
                       fmt::format("Can't read a save of player {}: {}", account.id, error.what()));
    }
    account.saves.erase(account.saves.begin());
  }
  return {};
}

// All marks change if a new version of the game stores more in its saves.
void Accounts::UpdateMarks(Account& account) const {
  for (StoredSave& stored : account.saves) {
    try {
      const Progress progress = ProgressOf(files.Read(FileOf(account.id, stored.place)));
      for (auto& [id, device] : account.devices)
        for (std::string* mark : {&device.had, &device.sent})
          if (*mark == stored.progress.mark) *mark = progress.mark;
      stored.progress = progress;
    } catch (const std::exception&) {  // LoadNewestSave logs this, should the save ever be needed
    }
  }
}

void Accounts::Store(Account& account, const std::string& save, const Progress& progress, size_t rank) const {
  const int place = FreePlace(account.saves);
  files.Replace(FileOf(account.id, place), save);
  if (const auto same = FindMark(account.saves, progress.mark); same != account.saves.end()) account.saves.erase(same);
  rank = std::min(rank, account.saves.size());
  account.saves.insert(account.saves.begin() + static_cast<std::ptrdiff_t>(rank), {place, progress});
  if (account.saves.size() > maxSaves) account.saves.pop_back();
}

// For a save that is the same as an earlier one. If it is newer than the current save, the player has undone a change,
// such as a swap of skills. Otherwise, the device has lost the current save.
static bool HasUndoneChange(const Account& account, const std::string& knownMark, const Progress& progress) {
  const Progress& current = account.saves.front().progress;
  return knownMark == current.mark && progress.lastPlayed > current.lastPlayed;
}

// For two saves that have both changed. Time away and the gifts of a new day change a save even if nobody plays, but
// they don't count as experience or actions.
static bool IsBehind(const Progress& progress, const Progress& current) {
  const auto rank = [](const Progress& save) { return std::tie(save.experience, save.actions); };
  return rank(progress) < rank(current);
}

std::optional<std::string> Accounts::ResolveSaves(Account& account, const std::string& device,
                                                  const std::string& deviceSave, engine::DateTime now) const {
  const auto newest = LoadNewestSave(account);
  const Progress progress = ProgressOf(deviceSave);
  std::string& knownMark = account.devices.GetOrCreate(device).had;
  const bool isStored = FindMark(account.saves, progress.mark) != account.saves.end();
  const bool hasPlayed = progress.mark != knownMark && (!isStored || HasUndoneChange(account, knownMark, progress));

  if (newest) {
    const Progress& current = account.saves.front().progress;
    if (current.version > progress.version) throw RequestError{426};
    const bool hasOnlyThisDevicePlayed = hasPlayed && knownMark == current.mark;
    const bool isBehind = !hasPlayed || IsBehind(progress, current);
    if (progress.mark != current.mark && !hasOnlyThisDevicePlayed && isBehind) {
      if (hasPlayed) Store(account, deviceSave, progress, 1);  // kept, but not as the current one
      return newest;
    }
  }
  if (newest && hasPlayed && knownMark != account.saves.front().progress.mark)
    ReleaseRewards(account, account.saves.front().progress, progress);
  if (!newest || hasPlayed) account.lastModified = std::max(now.UnixMilliseconds(), account.lastModified + 1);
  Store(account, deviceSave, progress, 0);
  knownMark = progress.mark;
  return {};
}

std::optional<std::string> Accounts::FindSaveFromOtherDevice(Account& account, const std::string& device) const {
  const std::string& knownMark = account.devices.GetOrCreate(device).had;
  if (!account.saves.empty() && account.saves.front().progress.mark == knownMark) return {};
  return LoadNewestSave(account);
}

std::optional<Account> Accounts::FindByLinkedName(const std::string& name) const {
  const auto owner = LoadRecord<NameOwner>(files, FileOfName(name));
  return owner ? Load(owner->player) : std::nullopt;
}

void Accounts::Link(Account& account, const std::string& name) const {
  account.linkedName = name;
  Save(account);
  SaveRecord(files, FileOfName(name), NameOwner{account.id});  // only this makes the link effective
}

void Accounts::Unlink(const Account& account) const {
  const std::string name = LinkedNameOf(account);
  if (!name.empty()) SaveRecord(files, FileOfName(name), NameOwner{});
}

std::string Accounts::LinkedNameOf(const Account& account) const {
  const auto owner = LoadRecord<NameOwner>(files, FileOfName(account.linkedName));
  return owner && owner->player == account.id ? account.linkedName : "";
}

}  // namespace server
