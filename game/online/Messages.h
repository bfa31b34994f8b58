#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/config/ClientConfig.h"
#include "game/online/PlayerRecords.h"

// What the game and its server tell each other, `Question` and `Answer` of NetworkClient::Ask. `ToWire` and `FromWire`
// write and read them: `playerSave` travels as "player_save", what is absent as null.
namespace online {

// The player's account. A save is the JSON text of model::save::PlayerSave.

struct DeviceInfo {
  std::string platform, osVersion, language, advertisingId;
  std::string uniqueId;  // the same for as long as the game is installed
  MEMBERS(platform, osVersion, language, advertisingId, uniqueId)
};

struct ClientInfo {
  std::string clientVersion;
  MEMBERS(clientVersion)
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
  int64_t timeEnded = 0;    // Unix seconds of the game's clock
  std::optional<std::string> playerSave;
  MEMBERS(timeEnded, playerSave)
};

struct SyncRequest {                // "sync"
  int64_t profileLastModified = 0;  // the stamps that the game was given last
  int64_t configLastModified = 0;
  MEMBERS(profileLastModified, configLastModified)
};
struct SyncResponse {
  PlayerProfile playerProfile;  // with a save if another device has played meanwhile
  config::ClientConfig config;
  MEMBERS(playerProfile, config)
};

// An answer in which nothing is read.
struct NetworkResponse {
  static void Members(auto&, auto&&) {}
};

// A name that opens the account at another device. Whoever has the server's signature for it may use it.

struct LinkProfileRequest {  // "linkProfile"
  std::string name, proof;
  std::optional<std::string> playerSave;  // so that the heroes are there while this device still plays
  MEMBERS(name, proof, playerSave)
};
struct LinkProfileResponse {
  std::string linkedPlayerName;  // whose account the name opens. Another than the player's: he may go on with that one
  PlayerId playerId;             // that opens it,
  PlayerProfile playerProfile;   // and its save
  MEMBERS(linkedPlayerName, playerId, playerProfile)
};

struct UnlinkProfileRequest {  // "unlinkProfile"
  static void Members(auto&, auto&&) {}
};
struct UnlinkProfileResponse {
  PlayerProfile playerProfile;
  MEMBERS(playerProfile)
};

// The lowest version of the game that may run.

struct VersionDto {
  int ma = 0, mi = 0, pa = 0;
  MEMBERS(ma, mi, pa)
};
struct ClientSetupInfoDto {  // "setup_info?platform=android"
  VersionDto mrv;
  MEMBERS(mrv)
};

// Rewards that wait for the player.

enum class CharacterType { Dwarf, Drow };

enum class RewardSource {
  ArenaSeasonStarsRewards,
  ArenaSeasonPlacesRewards,
  TechIssueApology,
  ArenaSeasonFightWinReward,
  ArenaSeasonLeagueEnterReward,
  OfferwallReward,
};
enum class RewardPlacement { Arena, MainMenu };

struct HardResourceDto {
  int Amount = 0;
  MEMBERS(Amount)
};
struct SoftResourceDto {
  int Amount = 0;
  MEMBERS(Amount)
};
struct CompanionResourceDto {
  std::string Id;  // of the special offer that brings him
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
  std::string Id;  // in the table of equipment; of two, parted by a comma, the first is the dwarf's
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
  std::string LocaleId;         // the term of the title, if it has one
  bool LocallyCreated = false;  // by the game itself: the server knows nothing of it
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
  std::optional<RewardDto> reward;  // as it was granted; none if it wasn't
  MEMBERS(reward)
};

}  // namespace online
