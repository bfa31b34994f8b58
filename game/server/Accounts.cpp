#include "game/server/Accounts.h"

#include "engine/data/Signer.h"
#include "game/server/Kept.h"

namespace server {

namespace {

constexpr size_t savesKept = 10;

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

auto FindMark(std::vector<KeptSave>& saves, const std::string& mark) {
  return std::ranges::find(saves, mark, [](const KeptSave& save) { return save.progress.mark; });
}

// Makes rewards available again that only the replaced save had received.
void ForgetRewardsOf(Account& account, const Progress& replaced, const Progress& taken) {
  for (const std::string& id : replaced.rewards)
    if (std::ranges::count(taken.rewards, id) == 0) account.consumed.Remove(id);
}

int FreePlace(const std::vector<KeptSave>& saves) {
  int place = 0;
  while (std::ranges::find(saves, place, &KeptSave::place) != saves.end()) ++place;
  return place;
}

}  // namespace

std::optional<Account> Accounts::Look(const std::string& id) const {
  return LookFor<Account>(files, id);
}

void Accounts::Keep(const Account& account) const {
  server::Keep(files, account.id, account);
}

std::optional<std::string> Accounts::Newest(Account& account) const {
  while (!account.saves.empty()) {
    const KeptSave& newest = account.saves.front();
    try {
      const std::string save = files.Read(FileOf(account.id, newest.place));
      if (ProgressOf(save).mark == newest.progress.mark) return save;
    } catch (const std::exception& error) {
      engine::WriteLog(engine::LogKind::Warning,
                       fmt::format("Can't read a save of player {}: {}", account.id, error.what()));
    }
    account.saves.erase(account.saves.begin());
  }
  return {};
}

void Accounts::Store(Account& account, const std::string& save, const Progress& progress, size_t rank) const {
  const int place = FreePlace(account.saves);
  files.Replace(FileOf(account.id, place), save);
  if (const auto same = FindMark(account.saves, progress.mark); same != account.saves.end()) account.saves.erase(same);
  rank = std::min(rank, account.saves.size());
  account.saves.insert(account.saves.begin() + static_cast<std::ptrdiff_t>(rank), {place, progress});
  if (account.saves.size() > savesKept) account.saves.pop_back();
}

std::optional<std::string> Accounts::Settle(Account& account, const std::string& device, const std::string& brought,
                                            engine::DateTime now) const {
  const Progress his = ProgressOf(brought);
  std::string& had = account.devices.GetOrCreate(device).had;
  const bool hasPlayed = his.mark != had && FindMark(account.saves, his.mark) == account.saves.end();

  const auto newest = Newest(account);
  if (newest) {
    const Progress& known = account.saves.front().progress;
    if (known.version > his.version) throw Refusal{426};
    const bool hasOnlyHePlayed = hasPlayed && had == known.mark;
    const bool isBehind = !hasPlayed || his.experience < known.experience;
    if (his.mark != known.mark && !hasOnlyHePlayed && isBehind) {
      if (hasPlayed) Store(account, brought, his, 1);
      return newest;
    }
  }
  if (newest && hasPlayed && had != account.saves.front().progress.mark)
    ForgetRewardsOf(account, account.saves.front().progress, his);
  if (!newest || hasPlayed) account.lastModified = std::max(now.UnixMilliseconds(), account.lastModified + 1);
  Store(account, brought, his, 0);
  had = his.mark;
  return {};
}

std::optional<std::string> Accounts::Elsewhere(Account& account, const std::string& device) const {
  const std::string& had = account.devices.GetOrCreate(device).had;
  if (!account.saves.empty() && account.saves.front().progress.mark == had) return {};
  return Newest(account);
}

std::optional<Account> Accounts::OpenedBy(const std::string& name) const {
  const auto owner = LookFor<NameOwner>(files, FileOfName(name));
  return owner ? Look(owner->player) : std::nullopt;
}

void Accounts::Link(Account& account, const std::string& name) const {
  account.linkedName = name;
  Keep(account);
  server::Keep(files, FileOfName(name), NameOwner{account.id});  // only this makes the link effective
}

void Accounts::Unlink(const Account& account) const {
  const std::string name = LinkedNameOf(account);
  if (!name.empty()) server::Keep(files, FileOfName(name), NameOwner{});
}

std::string Accounts::LinkedNameOf(const Account& account) const {
  const auto owner = LookFor<NameOwner>(files, FileOfName(account.linkedName));
  return owner && owner->player == account.id ? account.linkedName : "";
}

}  // namespace server
