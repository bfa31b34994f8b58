#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/config/ClientConfig.h"
#include "game/online/PlayerRecords.h"

// Messages between the game and its server, the `Request` and `Response` types of NetworkClient::Send. They are
// (de)serialised by `ToWire` and `FromWire`: `playerSave` becomes "player_save", and absent values become null.
namespace online {

// Player accounts. A save is the JSON text of model::save::PlayerSave.

struct DeviceInfo {
  std::string platform, osVersion, language, advertisingId;
  std::string uniqueId;  // stays the same as long as the game is installed
  MEMBERS(platform, osVersion, language, advertisingId, uniqueId)
};

struct ClientInfo {
  std::string clientVersion;
  int saveVersion = 0;  // of the saves that this game writes; it can also read all older ones
  MEMBERS(clientVersion, saveVersion)
};

struct RegistrationRequest {  // "registration"
  DeviceInfo deviceInfo;
  ClientInfo clientInfo;
  std::optional<std::string> playerSave;
  MEMBERS(deviceInfo, clientInfo, playerSave)
};
struct RegistrationResponse {
  std::string authToken;
  PlayerId playerId;
  PlayerProfile playerProfile;
  MEMBERS(authToken, playerId, playerProfile)
};

struct SessionStartRequest {  // "session"
  DeviceInfo deviceInfo;
  ClientInfo clientInfo;
  PlayerId playerId;
  std::optional<std::string> playerSave;
  MEMBERS(deviceInfo, clientInfo, playerId, playerSave)
};
struct SessionStartResponse {
  std::string authToken;
  PlayerProfile playerProfile;
  MEMBERS(authToken, playerProfile)
};

struct SessionEndRequest {  // "session/end"
  // Unix seconds, by the game's clock.
  int64_t timeEnded = 0;
  std::optional<std::string> playerSave;
  MEMBERS(timeEnded, playerSave)
};

struct SyncRequest {  // "sync"
  // The last timestamps that the game received.
  int64_t profileLastModified = 0, configLastModified = 0;
  std::string language;  // may have changed since the session began; empty from older games
  MEMBERS(profileLastModified, configLastModified, language)
};
struct SyncResponse {
  PlayerProfile playerProfile;  // includes a save if another device has played in the meantime
  config::ClientConfig config;
  MEMBERS(playerProfile, config)
};

// For responses whose content isn't needed.
struct NetworkResponse {
  static void Members(auto&, auto&&) {}
};

// Linking an account to a name, which opens the account on other devices. Anyone who has the server's signature for a
// name may use it.

struct LinkProfileRequest {  // "linkProfile"
  std::string name, proof;
  std::optional<std::string> playerSave;  // so that other devices get the heroes even before this one stops playing
  MEMBERS(name, proof, playerSave)
};
struct LinkProfileResponse {
  // The id of the player whose account the name opens. If it is another account, the player may switch to it.
  std::string linkedPlayerName;
  PlayerId playerId;            // for opening that account
  PlayerProfile playerProfile;  // with that account's save
  MEMBERS(linkedPlayerName, playerId, playerProfile)
};

struct UnlinkProfileRequest {  // "unlinkProfile"
  static void Members(auto&, auto&&) {}
};
struct UnlinkProfileResponse {
  PlayerProfile playerProfile;
  MEMBERS(playerProfile)
};

// The minimum version of the game.

struct VersionDto {
  int ma = 0, mi = 0, pa = 0;  // major, minor, patch
  MEMBERS(ma, mi, pa)
};
struct ClientSetupInfoDto {  // "setup_info?platform=android"
  VersionDto mrv;            // minimum required version
  MEMBERS(mrv)
};

// Rewards waiting to be claimed.

// Saves and the files of the game server contain the numbers of these, so only add new members at the end.
enum class CharacterType { Dwarf, Drow };
enum class RewardPlacement { Arena, MainMenu };
enum class RewardSource {
  ArenaSeasonStarsRewards,
  ArenaSeasonPlacesRewards,
  TechIssueApology,
  ArenaSeasonFightWinReward,
  ArenaSeasonLeagueEnterReward,
  OfferwallReward,
};

struct HardResourceDto {
  int Amount = 0;
  MEMBERS(Amount)
};
struct SoftResourceDto {
  int Amount = 0;
  MEMBERS(Amount)
};
struct CompanionResourceDto {
  std::string Id;  // of the special offer that includes the companion
  MEMBERS(Id)
};
struct SpecialSetResourceDto {
  std::string Id;  // likewise
  MEMBERS(Id)
};
struct GemResourceDto {
  int Level = 0;
  std::string Type;
  MEMBERS(Level, Type)
};
struct InventoryItemResourceDto {
  std::string Id;  // in the equipment table; of two comma-separated ids, the first is for the dwarf
  MEMBERS(Id)
};

struct ResourceContainerDto {
  std::optional<HardResourceDto> Hard;
  std::optional<SoftResourceDto> Soft;
  std::optional<CompanionResourceDto> Companion;
  std::optional<SpecialSetResourceDto> SpecialSet;
  std::vector<GemResourceDto> Gems;
  std::vector<InventoryItemResourceDto> InventoryItems;
  MEMBERS(Hard, Soft, Companion, SpecialSet, Gems, InventoryItems)
};

struct RewardDto {
  std::string Id;
  ResourceContainerDto Container;
  RewardSource SourceType{};
  RewardPlacement Placement{};
  std::string SourceId;
  // The term for the title; may be empty. Today, the game only reads it for gifts. Older games read it for all rewards.
  std::string LocaleId;
  bool LocallyCreated = false;  // by the game itself, so the server doesn't know this reward
  MEMBERS(Id, Container, SourceType, Placement, SourceId, LocaleId, LocallyCreated)
};

struct RewardsRequest {  // "get_rewards"
  CharacterType characterType{};
  std::string clientVersion;
  MEMBERS(characterType, clientVersion)
};
struct GetRewardsResponse {
  std::vector<RewardDto> rewards;
  MEMBERS(rewards)
};

struct ConsumeRewardRequest {  // "consume_reward"
  CharacterType characterType{};
  std::string rewardId;
  MEMBERS(characterType, rewardId)
};
struct ConsumeRewardResponse {
  std::optional<RewardDto> reward;  // as granted; nullopt if it wasn't
  MEMBERS(reward)
};

}  // namespace online
