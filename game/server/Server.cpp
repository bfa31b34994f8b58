#include "game/server/Server.h"

#include "engine/core/BackgroundWork.h"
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
std::string LoadOrCreateSecret(const engine::Files& files) {
  const std::string existing = files.Exists(secretFile) ? files.Read(secretFile) : "";
  if (!existing.empty()) return existing;
  const std::string secret = engine::UniqueId(32);
  files.Replace(secretFile, secret);
  return secret;
}

// Everything needed to answer a request.
struct RequestContext {
  const engine::Files& files;
  const engine::Signer& keys;
  const services::Request& request;
  const engine::DateTime now;
  const Server::Tables& tables;
  const Accounts accounts{files};

  template <class Request>
  Request ParseRequest() const {
    return engine::FromWire<Request>(request.body);
  }

  // Returns nullopt if the file can't be read: a mistake in there must not lock players out.
  template <class T>
  std::optional<T> ReadConfigFile(const std::string& name, T (*read)(std::string_view) = engine::FromWire<T>) const {
    try {
      return files.Exists(name) ? read(files.Read(name)) : T();
    } catch (const std::exception& error) {
      engine::WriteLog(engine::LogKind::Error, fmt::format("{}: {}", name, error.what()));
      return {};
    }
  }
};

// A player on one of their devices.
struct DeviceSession {
  Account account;
  std::string device;
};

std::string DeviceIdOf(const RequestContext& context, const online::DeviceInfo& device) {
  return context.keys.Sign("device " + device.uniqueId).substr(0, 16);
}
// Player and device, with a signature for both. The key never expires, so a session on another device doesn't end this
// one.
std::string KeyFor(const RequestContext& context, const DeviceSession& session) {
  const std::string identity = session.account.id + "." + session.device;
  return identity + "." + context.keys.Sign("key " + identity);
}
DeviceSession Authenticate(const RequestContext& context) {
  const std::string& key = context.request.key;
  const size_t proof = key.rfind('.');
  if (proof == std::string::npos || !context.keys.Verify(key.substr(proof + 1), "key " + key.substr(0, proof)))
    throw RequestError{403};
  const size_t device = key.find('.');
  const auto account = context.accounts.Load(key.substr(0, device));
  if (!account) throw RequestError{403};
  return {*account, key.substr(device + 1, proof - device - 1)};
}

online::PlayerProfile ProfileOf(const RequestContext& context, const Account& account) {
  return {
      .name = account.id, .lastModified = account.lastModified, .linkedName = context.accounts.LinkedNameOf(account)};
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

// All servers end their seasons at the same time. This part of a prize's id identifies the server.
std::string PrizeSuffix(const RequestContext& context) {
  return "@" + context.keys.Sign("prizes").substr(0, 8);
}

Arena ArenaOf(const RequestContext& context, const Account& account, online::CharacterType hero) {
  return {context.files, account.id, hero, PrizeSuffix(context), context.now};
}

// Includes rewards that the player already has. Returns nullopt if the list can't be read.
std::optional<std::vector<online::RewardDto>> AllRewardsFor(const RequestContext& context, const Account& account) {
  const auto gifts = context.ReadConfigFile<std::vector<Gift>>("rewards.json");
  if (!gifts) return {};
  std::vector<online::RewardDto> rewards;
  for (const Gift& gift : *gifts)
    if (gift.player.empty() || gift.player == account.id) AddGift(rewards, gift.reward);
  for (const auto hero : {online::CharacterType::Dwarf, online::CharacterType::Drow})
    std::ranges::copy(ArenaOf(context, account, hero).Prizes(), std::back_inserter(rewards));
  return rewards;
}

std::vector<online::RewardDto> RewardsFor(const RequestContext& context, const Account& account) {
  auto rewards = AllRewardsFor(context, account);
  if (!rewards) throw RequestError{404};
  std::erase_if(*rewards, [&](const online::RewardDto& reward) { return account.consumed.Contains(reward.Id); });
  return *rewards;
}

std::string GetRewards(const RequestContext& context) {
  context.ParseRequest<online::RewardsRequest>();
  return engine::ToWire(online::GetRewardsResponse{RewardsFor(context, Authenticate(context).account)});
}

std::string ConsumeReward(const RequestContext& context) {
  const auto request = context.ParseRequest<online::ConsumeRewardRequest>();
  const auto rewards = RewardsFor(context, Authenticate(context).account);
  const auto reward = std::ranges::find(rewards, request.rewardId, &online::RewardDto::Id);
  if (reward == rewards.end()) return engine::ToWire(online::ConsumeRewardResponse{});
  return engine::ToWire(online::ConsumeRewardResponse{*reward});
}

// Season prizes used to have ids without a suffix. A prize that was paid under its old id must not be paid again.
bool HasReceived(const StoredSave& save, const std::string& reward, const std::string& suffix) {
  std::string earlier = reward;
  if (earlier.ends_with(suffix)) earlier.resize(earlier.size() - suffix.size());
  return std::ranges::any_of(save.progress.rewards, [&](const auto& id) { return id == reward || id == earlier; });
}

// A reward only counts as received once the player's save contains it: until then, the answer that granted it may have
// been lost.
void MarkReceivedRewards(const RequestContext& context, Account& account) {
  const auto rewards = AllRewardsFor(context, account);
  if (!rewards || account.saves.empty()) return;
  for (const online::RewardDto& reward : *rewards) {
    const bool isReceived = HasReceived(account.saves.front(), reward.Id, PrizeSuffix(context));
    if (isReceived && !account.consumed.Contains(reward.Id)) account.consumed.Add(reward.Id, context.now);
  }
}

// Saves

// Takes a device's save. Returns another one if the player should continue with that instead.
std::optional<std::string> ResolveSaves(const RequestContext& context, DeviceSession& session,
                                        const std::string& deviceSave) {
  const auto newer = context.accounts.ResolveSaves(session.account, session.device, deviceSave, context.now);
  MarkReceivedRewards(context, session.account);
  return newer;
}

// Takes the device's save and returns the player's profile, with the save to continue with. A device without a save
// gets the newest one, because it may have had one that can't be read any more.
template <class Request>
online::PlayerProfile OpenSession(const RequestContext& context, DeviceSession& session, const Request& request) {
  Account& account = session.account;
  Device& device = account.devices.GetOrCreate(session.device);
  device.version = request.clientInfo.clientVersion;
  device.language = request.deviceInfo.language;
  const auto newer = request.playerSave ? ResolveSaves(context, session, *request.playerSave)
                                        : context.accounts.LoadNewestSave(account);
  device.sent = newer ? account.saves.front().progress.mark : "";
  context.accounts.Save(account);
  online::PlayerProfile profile = ProfileOf(context, account);
  profile.playerSave = newer.value_or("");
  return profile;
}

std::string GetSetupInfo(const RequestContext& context) {
  return engine::ToWire(
      context.ReadConfigFile<online::ClientSetupInfoDto>("setup_info.json").value_or(online::ClientSetupInfoDto()));
}

online::PlayerId IdFor(const RequestContext& context, const std::string& id) {
  return {id, context.keys.Sign("secret " + id)};
}

// Repeating the same request doesn't create another account.
std::string Register(const RequestContext& context) {
  const auto request = context.ParseRequest<online::RegistrationRequest>();
  if (context.request.id.empty()) throw RequestError{400};
  const std::string id = context.keys.Sign("player " + context.request.id).substr(0, 12);
  DeviceSession session{context.accounts.Load(id).value_or(Account{.id = id}), DeviceIdOf(context, request.deviceInfo)};
  const auto profile = OpenSession(context, session, request);
  return engine::ToWire(online::RegistrationResponse{
      .authToken = KeyFor(context, session), .playerId = IdFor(context, id), .playerProfile = profile});
}

std::string StartSession(const RequestContext& context) {
  const auto request = context.ParseRequest<online::SessionStartRequest>();
  const online::PlayerId& player = request.playerId;
  if (!context.keys.Verify(player.secret, "secret " + player.id)) throw RequestError{404};
  const auto account = context.accounts.Load(player.id);
  if (!account) throw RequestError{404};
  DeviceSession session{*account, DeviceIdOf(context, request.deviceInfo)};
  const auto profile = OpenSession(context, session, request);
  return engine::ToWire(online::SessionStartResponse{.authToken = KeyFor(context, session), .playerProfile = profile});
}

std::string EndSession(const RequestContext& context) {
  const auto request = context.ParseRequest<online::SessionEndRequest>();
  DeviceSession session = Authenticate(context);
  Device& device = session.account.devices.GetOrCreate(session.device);
  if (!device.sent.empty()) device.had = std::exchange(device.sent, {});
  if (request.playerSave) ResolveSaves(context, session, *request.playerSave);
  context.accounts.Save(session.account);
  return {};
}

config::ClientConfig TablesFor(const RequestContext& context, const std::string& version, int64_t clientStamp) {
  const auto unchanged = [](std::string_view text) { return std::string(text); };
  const std::string tables = context.ReadConfigFile<std::string>("Config." + version, unchanged).value_or("");
  if (tables.empty()) return {.lastModified = clientStamp};
  const int64_t stamp = std::stoll(engine::DigestOf(tables).substr(0, 13), nullptr, 16);
  if (stamp == clientStamp) return {.lastModified = clientStamp};
  return {.lastModified = stamp, .bodyLz4Base64 = engine::ToBase64(tables)};
}

std::string Sync(const RequestContext& context) {
  const auto request = context.ParseRequest<online::SyncRequest>();
  auto [account, device] = Authenticate(context);
  online::SyncResponse response{ProfileOf(context, account)};
  if (request.profileLastModified != account.lastModified)
    response.playerProfile.playerSave = context.accounts.FindSaveFromOtherDevice(account, device).value_or("");
  response.config = TablesFor(context, account.devices.GetOrCreate(device).version, request.configLastModified);
  return engine::ToWire(response);
}

// Linking names to accounts

std::string TextToSign(const std::string& name) {
  return "name " + name;
}

// If the name belongs to an account without heroes, it passes to the requesting account: nobody would choose the empty
// one.
std::string LinkProfile(const RequestContext& context) {
  const auto request = context.ParseRequest<online::LinkProfileRequest>();
  DeviceSession session = Authenticate(context);
  Account& account = session.account;
  if (request.name.empty() || !context.keys.Verify(request.proof, TextToSign(request.name))) throw RequestError{401};
  auto other = context.accounts.FindByLinkedName(request.name);
  const auto save = other && other->id != account.id ? context.accounts.LoadNewestSave(*other) : std::nullopt;
  if (!save) {
    if (request.playerSave) ResolveSaves(context, session, *request.playerSave);
    context.accounts.Link(account, request.name);
    return engine::ToWire(
        online::LinkProfileResponse{account.id, IdFor(context, account.id), ProfileOf(context, account)});
  }
  online::LinkProfileResponse response{other->id, IdFor(context, other->id), ProfileOf(context, *other)};
  response.playerProfile.playerSave = *save;
  return engine::ToWire(response);
}

std::string UnlinkProfile(const RequestContext& context) {
  const Account account = Authenticate(context).account;
  context.accounts.Unlink(account);
  return engine::ToWire(online::UnlinkProfileResponse{ProfileOf(context, account)});
}

// The arena

// Looks up the hero's arena and answers a request about it.
template <class Request, class Handler>
std::string HandleArenaRequest(const RequestContext& context, Handler handle) {
  const auto request = context.ParseRequest<Request>();
  if (engine::NameOf(request.characterType).empty()) throw RequestError{400};
  DeviceSession session = Authenticate(context);
  const std::string& language = session.account.devices.GetOrCreate(session.device).language;
  Arena arena = ArenaOf(context, session.account, request.characterType);
  return engine::ToWire(handle(arena, request, Arena::RequestInfo{context.tables(), context.request.id, language}));
}

std::string GetArena(const RequestContext& context) {
  return HandleArenaRequest<online::ArenaRequest>(
      context, [](Arena& arena, const auto& request, const Arena::RequestInfo& info) {
        return online::ArenaResponse{arena.GetState(info, request.level)};
      });
}
std::string RefreshArena(const RequestContext& context) {
  return HandleArenaRequest<online::ArenaRequest>(
      context, [](Arena& arena, const auto& request, const Arena::RequestInfo& info) {
        return online::ArenaResponse{arena.ReplaceOpponents(info, request.level)};
      });
}
std::string RefillTokens(const RequestContext& context) {
  return HandleArenaRequest<online::RefillTokensRequest>(
      context, [](Arena& arena, const auto& request, const Arena::RequestInfo& info) {
        return online::ArenaResponse{arena.AddTokens(info, request.fightTokens, request.refreshTokens)};
      });
}
std::string StartFight(const RequestContext& context) {
  return HandleArenaRequest<online::StartFightRequest>(
      context, [](Arena& arena, const auto& request, const Arena::RequestInfo& info) {
        arena.Begin(info, request.botId);
        return online::StartFightResponse{};
      });
}
std::string FinishFight(const RequestContext& context) {
  return HandleArenaRequest<online::FinishFightRequest>(
      context, [](Arena& arena, const auto& request, const Arena::RequestInfo& info) {
        return online::FinishFightResponse{arena.End(info, request.botId, request.fightResult)};
      });
}
std::string GetSeason(const RequestContext& context) {
  return HandleArenaRequest<online::GetRatingsRequest>(
      context, [](Arena& arena, const auto&, const Arena::RequestInfo& info) {
        return online::GetRatingsResponse{arena.GetSeason(info.language)};
      });
}
std::string GetSeasonConfig(const RequestContext& context) {
  return engine::ToWire(online::GetLeaguesConfigResponse{MakeSeasonConfig(SeasonOf(context.now))});
}
std::string GetSeasonRewards(const RequestContext&) {
  return engine::ToWire(MakePrizeList());
}

struct Route {
  std::string_view path;
  std::string (*handle)(const RequestContext& context);
};
constexpr Route routes[] = {
    {"setup_info", GetSetupInfo},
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
      keys(LoadOrCreateSecret(this->files)),
      content(this->files.Folder() / "content") {}

std::string Server::SignName(const std::string& name) const {
  return keys.Sign(TextToSign(name));
}

services::Reply Server::Handle(const services::Request& request, engine::DateTime now) {
  const std::string_view path = std::string_view(request.path).substr(0, request.path.find('?'));
  if (constexpr std::string_view offered = "content/"; path.starts_with(offered))
    return content.Handle(path.substr(offered.size()));
  const Route* found = std::ranges::find(routes, path, &Route::path);
  if (found == std::end(routes)) return {404, ""};
  try {
    return {200, found->handle({files, keys, request, now, tables})};
  } catch (const RequestError& error) {
    return {error.status, ""};
  } catch (const engine::JsonError& error) {
    return {400, error.what()};
  } catch (const std::exception& error) {
    return {500, error.what()};
  }
}

// The built-in server replaces a secret that it can't read, because nothing may keep players from their heroes.
static std::shared_ptr<Server> MakeBuiltInServer(const engine::Files& files) {
  try {
    return std::make_shared<Server>(files);
  } catch (const engine::FileError& error) {
    engine::WriteLog(engine::LogKind::Warning, error.what());
    files.Replace(secretFile, "");
    return std::make_shared<Server>(files);
  }
}

BuiltInServer::BuiltInServer(const engine::Files& files, std::function<engine::DateTime()> clock)
    : server(MakeBuiltInServer(files)), clock(std::move(clock)) {}

engine::Operation<services::Reply> BuiltInServer::Send(const services::Request& request) {
  return engine::RunInBackground([server = server, request, now = clock()] { return server->Handle(request, now); });
}

}  // namespace server
