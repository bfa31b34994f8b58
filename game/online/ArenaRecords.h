#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/config/GearType.h"
#include "game/config/Parameters.h"
#include "game/online/Messages.h"

// Messages between the game and its server about the arena: other players' heroes to fight against, tokens that pay for
// fights, and seasons in which each hero has a rank. Stars are how players see their rating.
namespace online {

// Messages call the opponent a bot, and name the result of a fight from its point of view. Saves contain these numbers,
// so only add new members at the end.
enum class ArenaFightResultEnum { Unknown, BotLoss, BotWin };
constexpr auto heroWon = ArenaFightResultEnum::BotLoss, heroLost = ArenaFightResultEnum::BotWin;
// A cancelled fight counts as if it had never begun. So this is also the result if there was no fight yet.
constexpr auto noResult = ArenaFightResultEnum::Unknown;

// The id of a class's hero in all tables.
constexpr const char* ToId(CharacterType type) {
  return type == CharacterType::Drow ? "drow_female" : "dwarf_male";
}

// Opponents

struct SkillDto {
  std::string Id;
  int Level = 0;
  MEMBERS(Id, Level)
};
struct AttributeDto {
  config::AttributeEnum Attribute{};
  float Value = 0;
  MEMBERS(Attribute, Value)
};
struct GearDto {
  std::string Id;
  std::vector<AttributeDto> Attributes;
  MEMBERS(Id, Attributes)
};
struct GemDto {
  int Type = 0;  // model::Gem::GemTypeEnum
  int Level = 0;
  MEMBERS(Type, Level)
};
struct SlotDto {
  int Quality = 0;
  std::vector<std::optional<GemDto>> Gems;  // by socket
  std::optional<GearDto> Gear;
  config::GearTypeEnum SlotType{};
  MEMBERS(Quality, Gems, Gear, SlotType)
};
struct ArenaBotDto {
  std::string Id, Name;
  CharacterType Type{};
  int Level = 0;
  std::vector<SkillDto> Skills;
  std::vector<SlotDto> Slots;
  ArenaFightResultEnum Result{};  // of the last fight against this opponent; Unknown before the first
  MEMBERS(Id, Name, Type, Level, Skills, Slots, Result)
};

// The state of the arena for one hero

struct ArenaTokensDto {
  int FightTokens = 0, RefreshTokens = 0;
  int64_t RefillRefreshTokensTime = 0, RefillFightTokensTime = 0;  // Unix milliseconds
  MEMBERS(FightTokens, RefreshTokens, RefillRefreshTokensTime, RefillFightTokensTime)
};
struct ArenaDto {
  ArenaTokensDto Tokens;
  std::vector<ArenaBotDto> Bots;
  int64_t LastModified = 0;  // a timestamp, sent back with the next request
  std::string ForSave;       // see model::save::Progress::arena; empty if the server doesn't need this
  MEMBERS(Tokens, Bots, LastModified, ForSave)
};

struct ArenaRequest {  // "pvp/get_arena", "pvp/refresh_arena", "pvp/get_season_rewards"
  CharacterType characterType{};
  int64_t lastModified = 0;
  int level = 0;  // of the hero; the server's copy of the save dates from the start of the session
  MEMBERS(characterType, lastModified, level)
};
struct RefillTokensRequest {  // "pvp/refill_tokens"
  int fightTokens = 0, refreshTokens = 0;
  CharacterType characterType{};
  bool areInSave = false;  // then the server doesn't count them; false in earlier versions, whose saves have no tokens
  MEMBERS(fightTokens, refreshTokens, characterType, areInSave)
};
struct ArenaResponse {
  std::optional<ArenaDto> Arena;  // nullopt if nothing has changed
  MEMBERS(Arena)
};

// Fights

struct StartFightRequest {  // "pvp/start_fight"
  std::string botId;
  CharacterType characterType{};
  MEMBERS(botId, characterType)
};
struct StartFightResponse {
  std::string message;
  MEMBERS(message)
};

struct LeagueEnterRewardDto {
  int LeagueNr = 0;
  std::optional<RewardDto> FirstEnterReward;
  MEMBERS(LeagueNr, FirstEnterReward)
};
struct FightRewardDto {
  ArenaFightResultEnum FightResult{};
  std::optional<RewardDto> FightWinReward;
  std::optional<LeagueEnterRewardDto> LeagueEnterReward;  // when the hero enters a league for the first time
  MEMBERS(FightResult, FightWinReward, LeagueEnterReward)
};
struct FinishFightRequest {  // "pvp/finish_fight"
  std::string botId;
  CharacterType characterType{};
  ArenaFightResultEnum fightResult{};
  MEMBERS(botId, characterType, fightResult)
};
struct FinishFightResponse {
  std::optional<FightRewardDto> fightReward;
  std::optional<ArenaDto> arena;
  MEMBERS(fightReward, arena)
};

// Seasons and leagues

struct LeagueDto {
  int Id = 0;          // 0 is the highest
  int ResourceId = 0;  // for its name and look; 0 is the lowest
  int LowerRating = 0, UpperRating = 0;
  std::optional<RewardDto> FirstEnterReward;
  MEMBERS(Id, ResourceId, LowerRating, UpperRating, FirstEnterReward)
};
struct SeasonEndTopPlacesRewardDto {
  int LowerPlace = 0, UpperPlace = 0;
  std::optional<RewardDto> TopPlacesReward;
  MEMBERS(LowerPlace, UpperPlace, TopPlacesReward)
};
struct SeasonConfigDto {
  std::vector<LeagueDto> Leagues;
  std::vector<LeagueEnterRewardDto> LeagueEnterRewards;
  std::vector<SeasonEndTopPlacesRewardDto> SeasonEndTopPlacesRewards;
  int64_t LastModified = 0;
  int64_t StartUnixTimeSeconds = 0, EndUnixTimeSeconds = 0;
  MEMBERS(Leagues, LeagueEnterRewards, SeasonEndTopPlacesRewards, LastModified, StartUnixTimeSeconds,
          EndUnixTimeSeconds)
};
struct GetLeaguesConfigResponse {  // "pvp/get_season_config?character_type=Dwarf"
  std::optional<SeasonConfigDto> SeasonConfig;
  MEMBERS(SeasonConfig)
};

struct SeasonRewardDto {
  int MinRating = 0, MaxRating = 0;
  int CrystalsBySeasonEnd = 0;
  MEMBERS(MinRating, MaxRating, CrystalsBySeasonEnd)
};
struct TopPlaceRewardDto {
  int PlaceNumber = 0;
  int CrystalsReward = 0;
  MEMBERS(PlaceNumber, CrystalsReward)
};
struct SeasonRewardResponse {
  std::vector<SeasonRewardDto> SeasonRewards;
  std::vector<TopPlaceRewardDto> TopRewards;
  int CurrentPlace = 0, CurrentRating = 0;
  int64_t LastModified = 0;
  MEMBERS(SeasonRewards, TopRewards, CurrentPlace, CurrentRating, LastModified)
};

struct GetRatingsRequest {  // "pvp/get_season"
  CharacterType characterType{};
  MEMBERS(characterType)
};
struct LeaderboardEntryDto {
  std::string CharacterId, CharacterName;
  int Rating = 0;          // for matchmaking
  int RatingAchieved = 0;  // best of this season
  int Stars = 0;
  int Place = 0;
  MEMBERS(CharacterId, CharacterName, Rating, RatingAchieved, Stars, Place)
};
struct SeasonDto {
  std::string Id;
  int64_t StartUnixTimeSeconds = 0, EndUnixTimeSeconds = 0;
  std::vector<LeaderboardEntryDto> Leaderboard;
  std::optional<LeaderboardEntryDto> OwnPosition;
  MEMBERS(Id, StartUnixTimeSeconds, EndUnixTimeSeconds, Leaderboard, OwnPosition)
};
struct GetRatingsResponse {
  std::optional<SeasonDto> Season;
  MEMBERS(Season)
};

}  // namespace online
