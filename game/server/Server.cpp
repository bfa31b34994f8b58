#include "game/server/Server.h"

#include "engine/core/Aside.h"
#include "engine/data/Base64.h"
#include "engine/data/Json.h"
#include "engine/data/UniqueId.h"
#include "game/server/Accounts.h"
#include "game/server/Arena.h"
#include "game/server/Season.h"

namespace server {

namespace {

// If this file is lost, the server no longer recognises any player and all of them register again. So an existing
// secret must never be replaced just because it can't be read.
std::string SecretOf(const engine::Files& files) {
  const std::string known = files.Exists(secretFile) ? files.Read(secretFile) : "";
  if (!known.empty()) return known;
  const std::string secret = engine::UniqueId(32);
  files.Replace(secretFile, secret);
  return secret;
}

// Everything needed to answer a request.
struct Desk {
  const engine::Files& files;
  const engine::Signer& keys;
  const services::Request& request;
  const engine::DateTime now;
  const Server::Tables& tables;
  const Accounts accounts{files};

  template <class Question>
  Question Asked() const {
    return engine::FromWire<Question>(request.body);
  }

  // Reads a file provided by whoever runs the server. Returns nullopt if it can't be read: a mistake in there must not
  // lock players out.
  template <class T>
  std::optional<T> Said(const std::string& name, T (*read)(std::string_view) = engine::FromWire<T>) const {
    try {
      return files.Exists(name) ? read(files.Read(name)) : T();
    } catch (const std::exception& error) {
      engine::WriteLog(engine::LogKind::Error, fmt::format("{}: {}", name, error.what()));
      return {};
    }
  }
};

// A player on one of their devices.
struct Visit {
  Account account;
  std::string device;
};

std::string NameOf(const Desk& desk, const online::DeviceInfo& device) {
  return desk.keys.Sign("device " + device.uniqueId).substr(0, 16);
}
// Player and device, with a signature for both. The key never expires, so a session on another device doesn't end this
// one.
std::string KeyFor(const Desk& desk, const Visit& visit) {
  const std::string who = visit.account.id + "." + visit.device;
  return who + "." + desk.keys.Sign("key " + who);
}
Visit Recognise(const Desk& desk) {
  const std::string& key = desk.request.key;
  const size_t proof = key.rfind('.');
  if (proof == std::string::npos || !desk.keys.IsMine(key.substr(proof + 1), "key " + key.substr(0, proof)))
    throw Refusal{403};
  const size_t device = key.find('.');
  const auto account = desk.accounts.Look(key.substr(0, device));
  if (!account) throw Refusal{403};
  return {*account, key.substr(device + 1, proof - device - 1)};
}

online::PlayerProfile ProfileOf(const Desk& desk, const Account& account) {
  return {.name = account.id, .lastModified = account.lastModified, .linkedName = desk.accounts.LinkedNameOf(account)};
}

// Rewards

struct Gift {
  std::string player;  // empty: for everyone
  online::RewardDto reward;
  MEMBERS(player, reward)
};

// Rewards are recognised by their ids alone. Without a unique id, a reward would be granted again and again.
void AddGift(std::vector<online::RewardDto>& rewards, const online::RewardDto& gift) {
  if (!gift.Id.empty() && std::ranges::count(rewards, gift.Id, &online::RewardDto::Id) == 0)
    return rewards.push_back(gift);
  engine::WriteLog(
      engine::LogKind::Error,
      fmt::format("rewards.json: ignoring a reward with the id \"{}\", because each needs a unique id", gift.Id));
}

// All servers end their seasons at the same time. This mark in the ids tells a game whose prize it is.
std::string MarkOf(const Desk& desk) {
  return "@" + desk.keys.Sign("prizes").substr(0, 8);
}

Arena ArenaOf(const Desk& desk, const Account& account, online::CharacterType hero) {
  return {desk.files, account.id, hero, MarkOf(desk), desk.now};
}

// Includes rewards that the player already has. Returns nullopt if the list can't be read.
std::optional<std::vector<online::RewardDto>> AllRewardsFor(const Desk& desk, const Account& account) {
  const auto gifts = desk.Said<std::vector<Gift>>("rewards.json");
  if (!gifts) return {};
  std::vector<online::RewardDto> rewards;
  for (const Gift& gift : *gifts)
    if (gift.player.empty() || gift.player == account.id) AddGift(rewards, gift.reward);
  for (const auto hero : {online::CharacterType::Dwarf, online::CharacterType::Drow})
    std::ranges::copy(ArenaOf(desk, account, hero).Prizes(), std::back_inserter(rewards));
  return rewards;
}

std::vector<online::RewardDto> RewardsFor(const Desk& desk, const Account& account) {
  auto rewards = AllRewardsFor(desk, account);
  if (!rewards) throw Refusal{404};
  std::erase_if(*rewards, [&](const online::RewardDto& reward) { return account.consumed.Contains(reward.Id); });
  return *rewards;
}

std::string GetRewards(const Desk& desk) {
  desk.Asked<online::RewardsRequest>();
  return engine::ToWire(online::GetRewardsResponse{RewardsFor(desk, Recognise(desk).account)});
}

std::string ConsumeReward(const Desk& desk) {
  const auto asked = desk.Asked<online::ConsumeRewardRequest>();
  const auto rewards = RewardsFor(desk, Recognise(desk).account);
  const auto reward = std::ranges::find(rewards, asked.rewardId, &online::RewardDto::Id);
  if (reward == rewards.end()) return engine::ToWire(online::ConsumeRewardResponse{});
  return engine::ToWire(online::ConsumeRewardResponse{*reward});
}

// Season prizes used to have ids without a mark. A prize that was paid under its old id must not be paid again.
bool Knows(const KeptSave& save, const std::string& reward, const std::string& mark) {
  const std::string earlier = reward.substr(0, reward.size() - (reward.ends_with(mark) ? mark.size() : 0));
  return std::ranges::any_of(save.progress.rewards, [&](const auto& id) { return id == reward || id == earlier; });
}

// A reward only counts as received once the player's save contains it: until then, the answer that granted it may have
// been lost.
void MarkWhatHeHas(const Desk& desk, Account& account) {
  const auto rewards = AllRewardsFor(desk, account);
  if (!rewards || account.saves.empty()) return;
  for (const online::RewardDto& reward : *rewards) {
    const bool isHis = Knows(account.saves.front(), reward.Id, MarkOf(desk));
    if (isHis && !account.consumed.Contains(reward.Id)) account.consumed.Add(reward.Id, desk.now);
  }
}

// Saves

// Takes a device's save. Returns another one if the player should continue with that instead.
std::optional<std::string> Settle(const Desk& desk, Visit& visit, const std::string& brought) {
  const auto newer = desk.accounts.Settle(visit.account, visit.device, brought, desk.now);
  MarkWhatHeHas(desk, visit.account);
  return newer;
}

// Takes the device's save and returns the player's profile, with the save to continue with. A device without a save
// gets the newest one, because it may have had one that can't be read any more.
template <class Asked>
online::PlayerProfile Welcome(const Desk& desk, Visit& visit, const Asked& asked) {
  Account& account = visit.account;
  Device& device = account.devices.GetOrCreate(visit.device);
  device.version = asked.clientInfo.clientVersion;
  device.language = asked.deviceInfo.language;
  const auto newer = asked.playerSave ? Settle(desk, visit, *asked.playerSave) : desk.accounts.Newest(account);
  desk.accounts.Keep(account);
  online::PlayerProfile profile = ProfileOf(desk, account);
  profile.playerSave = newer.value_or("");
  return profile;
}

std::string TellVersion(const Desk& desk) {
  return engine::ToWire(
      desk.Said<online::ClientSetupInfoDto>("setup_info.json").value_or(online::ClientSetupInfoDto()));
}

online::PlayerId IdFor(const Desk& desk, const std::string& id) {
  return {id, desk.keys.Sign("secret " + id)};
}

// Repeating the same request doesn't create another account.
std::string Register(const Desk& desk) {
  const auto asked = desk.Asked<online::RegistrationRequest>();
  if (desk.request.id.empty()) throw Refusal{400};
  const std::string id = desk.keys.Sign("player " + desk.request.id).substr(0, 12);
  Visit visit{desk.accounts.Look(id).value_or(Account{.id = id}), NameOf(desk, asked.deviceInfo)};
  const auto profile = Welcome(desk, visit, asked);
  return engine::ToWire(online::RegistrationResponse{
      .authToken = KeyFor(desk, visit), .playerId = IdFor(desk, id), .playerProfile = profile});
}

std::string StartSession(const Desk& desk) {
  const auto asked = desk.Asked<online::SessionStartRequest>();
  const online::PlayerId& player = asked.playerId;
  if (!desk.keys.IsMine(player.secret, "secret " + player.id)) throw Refusal{404};
  const auto account = desk.accounts.Look(player.id);
  if (!account) throw Refusal{404};
  Visit visit{*account, NameOf(desk, asked.deviceInfo)};
  const auto profile = Welcome(desk, visit, asked);
  return engine::ToWire(online::SessionStartResponse{.authToken = KeyFor(desk, visit), .playerProfile = profile});
}

std::string EndSession(const Desk& desk) {
  const auto asked = desk.Asked<online::SessionEndRequest>();
  Visit visit = Recognise(desk);
  if (asked.playerSave) Settle(desk, visit, *asked.playerSave);
  desk.accounts.Keep(visit.account);
  return {};
}

config::ClientConfig TablesFor(const Desk& desk, const std::string& version, int64_t known) {
  const auto asTheyAre = [](std::string_view written) { return std::string(written); };
  const std::string tables = desk.Said<std::string>("Config." + version, asTheyAre).value_or("");
  if (tables.empty()) return {.lastModified = known};
  const int64_t stamp = std::stoll(engine::DigestOf(tables).substr(0, 13), nullptr, 16);
  if (stamp == known) return {.lastModified = known};
  return {.lastModified = stamp, .bodyLz4Base64 = engine::ToBase64(tables)};
}

std::string Sync(const Desk& desk) {
  const auto asked = desk.Asked<online::SyncRequest>();
  auto [account, device] = Recognise(desk);
  online::SyncResponse answer{ProfileOf(desk, account)};
  if (asked.profileLastModified != account.lastModified)
    answer.playerProfile.playerSave = desk.accounts.Elsewhere(account, device).value_or("");
  answer.config = TablesFor(desk, account.devices.GetOrCreate(device).version, asked.configLastModified);
  return engine::ToWire(answer);
}

// Linking names to accounts

std::string TextOf(const std::string& name) {
  return "name " + name;
}

// If the name belongs to an account without heroes, it passes to the requesting account: nobody would choose the empty
// one.
std::string LinkProfile(const Desk& desk) {
  const auto asked = desk.Asked<online::LinkProfileRequest>();
  Visit visit = Recognise(desk);
  Account& account = visit.account;
  if (asked.name.empty() || !desk.keys.IsMine(asked.proof, TextOf(asked.name))) throw Refusal{401};
  auto other = desk.accounts.OpenedBy(asked.name);
  const auto save = other && other->id != account.id ? desk.accounts.Newest(*other) : std::nullopt;
  if (!save) {
    if (asked.playerSave) Settle(desk, visit, *asked.playerSave);
    desk.accounts.Link(account, asked.name);
    return engine::ToWire(online::LinkProfileResponse{account.id, IdFor(desk, account.id), ProfileOf(desk, account)});
  }
  online::LinkProfileResponse answer{other->id, IdFor(desk, other->id), ProfileOf(desk, *other)};
  answer.playerProfile.playerSave = *save;
  return engine::ToWire(answer);
}

std::string UnlinkProfile(const Desk& desk) {
  const Account account = Recognise(desk).account;
  desk.accounts.Unlink(account);
  return engine::ToWire(online::UnlinkProfileResponse{ProfileOf(desk, account)});
}

// The arena

// Looks up the hero's arena and answers a request about it.
template <class Question, class Answer>
std::string InArena(const Desk& desk, Answer answer) {
  const auto asked = desk.Asked<Question>();
  if (engine::NameOf(asked.characterType).empty()) throw Refusal{400};
  Visit visit = Recognise(desk);
  const std::string& language = visit.account.devices.GetOrCreate(visit.device).language;
  Arena arena = ArenaOf(desk, visit.account, asked.characterType);
  return engine::ToWire(answer(arena, asked, Arena::Guest{desk.tables(), desk.request.id, language}));
}

std::string GetArena(const Desk& desk) {
  return InArena<online::ArenaRequest>(desk, [](Arena& arena, const auto& asked, const Arena::Guest& guest) {
    return online::ArenaResponse{arena.Look(guest, asked.level)};
  });
}
std::string RefreshArena(const Desk& desk) {
  return InArena<online::ArenaRequest>(desk, [](Arena& arena, const auto& asked, const Arena::Guest& guest) {
    return online::ArenaResponse{arena.TakeOthers(guest, asked.level)};
  });
}
std::string RefillTokens(const Desk& desk) {
  return InArena<online::RefillTokensRequest>(desk, [](Arena& arena, const auto& asked, const Arena::Guest& guest) {
    return online::ArenaResponse{arena.TakeTokens(guest, asked.fightTokens, asked.refreshTokens)};
  });
}
std::string StartFight(const Desk& desk) {
  return InArena<online::StartFightRequest>(desk, [](Arena& arena, const auto& asked, const Arena::Guest& guest) {
    arena.Begin(guest, asked.botId);
    return online::StartFightResponse{};
  });
}
std::string FinishFight(const Desk& desk) {
  return InArena<online::FinishFightRequest>(desk, [](Arena& arena, const auto& asked, const Arena::Guest& guest) {
    return online::FinishFightResponse{arena.End(guest, asked.botId, asked.fightResult)};
  });
}
std::string GetSeason(const Desk& desk) {
  return InArena<online::GetRatingsRequest>(desk, [](Arena& arena, const auto&, const Arena::Guest& guest) {
    return online::GetRatingsResponse{arena.TellRanks(guest.language)};
  });
}
std::string GetSeasonConfig(const Desk& desk) {
  return engine::ToWire(online::GetLeaguesConfigResponse{TellSeason(SeasonOf(desk.now))});
}
std::string GetSeasonRewards(const Desk&) {
  return engine::ToWire(TellPrizes());
}

struct Path {
  std::string_view path;
  std::string (*answer)(const Desk& desk);
};
constexpr Path paths[] = {
    {"setup_info", TellVersion},
    {"registration", Register},
    {"session", StartSession},
    {"session/end", EndSession},
    {"sync", Sync},
    {"linkProfile", LinkProfile},
    {"unlinkProfile", UnlinkProfile},
    {"get_rewards", GetRewards},
    {"consume_reward", ConsumeReward},
    {"pvp/get_arena", GetArena},
    {"pvp/refresh_arena", RefreshArena},
    {"pvp/refill_tokens", RefillTokens},
    {"pvp/start_fight", StartFight},
    {"pvp/finish_fight", FinishFight},
    {"pvp/get_season", GetSeason},
    {"pvp/get_season_config", GetSeasonConfig},
    {"pvp/get_season_rewards", GetSeasonRewards},
};

}  // namespace

Server::Server(engine::Files files, Tables tables)
    : files(std::move(files)),
      tables(std::move(tables)),
      keys(SecretOf(this->files)),
      content(this->files.Folder() / "content") {}

std::string Server::SignName(const std::string& name) const {
  return keys.Sign(TextOf(name));
}

services::Reply Server::Handle(const services::Request& request, engine::DateTime now) {
  const std::string_view path = std::string_view(request.path).substr(0, request.path.find('?'));
  if (constexpr std::string_view offered = "content/"; path.starts_with(offered))
    return content.Answer(path.substr(offered.size()));
  const Path* found = std::ranges::find(paths, path, &Path::path);
  if (found == std::end(paths)) return {404, ""};
  try {
    return {200, found->answer({files, keys, request, now, tables})};
  } catch (const Refusal& refusal) {
    return {refusal.status, ""};
  } catch (const engine::JsonError& error) {
    return {400, error.what()};
  } catch (const std::exception& error) {
    return {500, error.what()};
  }
}

// The built-in server replaces a secret that it can't read, because nothing may keep players from their heroes.
static std::shared_ptr<Server> MakeOwn(const engine::Files& files) {
  try {
    return std::make_shared<Server>(files);
  } catch (const engine::FileError& error) {
    engine::WriteLog(engine::LogKind::Warning, error.what());
    files.Replace(secretFile, "");
    return std::make_shared<Server>(files);
  }
}

OwnServer::OwnServer(const engine::Files& files, std::function<engine::DateTime()> clock)
    : server(MakeOwn(files)), clock(std::move(clock)) {}

engine::Operation<services::Reply> OwnServer::Ask(const services::Request& request) {
  return engine::RunAside([server = server, request, now = clock()] { return server->Handle(request, now); });
}

}  // namespace server
