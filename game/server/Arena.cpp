#include "game/server/Arena.h"

#include <algorithm>
#include <array>

#include "engine/data/Signer.h"
#include "game/config/StuffTables.h"
#include "game/server/ArenaFights.h"
#include "game/server/Names.h"
#include "game/server/Opponents.h"
#include "game/server/Ranking.h"
#include "game/server/RecordFiles.h"
#include "game/server/Season.h"

namespace server {

using online::ArenaFightResultEnum;
using online::RewardSource;

namespace {

constexpr int opponentCount = 3;
constexpr size_t maxHandled = 20;

std::string IdOf(int set, int index) {
  return fmt::format("{}-{}", set, index);
}

// How far an opponent's level is below the hero's. Heroes with few stars also meet weaker opponents. Otherwise, many
// would only lose: while the game is closed, a hero's level rises faster than their gear improves.
int LevelsBelow(int index, int stars) {
  constexpr int fewStars = 20;
  constexpr std::array<int, opponentCount> levelsBelow = {2, 1, 0};
  return stars < fewStars ? levelsBelow.at(static_cast<size_t>(index)) : 0;
}

online::RewardDto MakeSeasonPrize(std::string id, int crystals, RewardSource source) {
  return {.Id = std::move(id),
          .Container = {.Hard = online::HardResourceDto{crystals}},
          .SourceType = source,
          .Placement = online::RewardPlacement::Arena,
          .LocaleId = "arena_seasonover"};
}

}  // namespace

Arena::Arena(const engine::Files& files, const std::string& player, online::CharacterType hero, std::string prizeSuffix,
             engine::DateTime now)
    : files(files),
      name(fmt::format("{}.arena.{}", player, online::ToId(hero))),
      hero(hero),
      prizeSuffix(std::move(prizeSuffix)),
      now(now),
      record(LoadRecord<ArenaRecord>(files, name).value_or(ArenaRecord{.founded = now.UnixMilliseconds()})) {
  record.results.resize(opponentCount);
  record.lostStars.resize(opponentCount, 1);  // earlier versions didn't store it, and nearly every defeat cost a star

  const int64_t currentSeason = SeasonOf(now);
  const bool isFirstVisit = record.season == 0;
  if (isFirstVisit) record.season = currentSeason;
  if (record.season != currentSeason) ChangeSeason(currentSeason);
}

void Arena::Save() const {
  SaveRecord(files, name, record);
}

// Requests

void Arena::RefillTokens(const RequestInfo& info) {
  const config::ArenaConfig& config = info.stuff.ArenaConfig;
  record.fightTokens.Refill(FreeFightTokens(config), now.UnixMilliseconds());
  record.refreshTokens.Refill(FreeRefreshTokens(config), now.UnixMilliseconds());
}

const HandledRequest* Arena::FindHandled(const std::string& request) const {
  const auto found = std::ranges::find(record.handled, request, &HandledRequest::id);
  return found == record.handled.end() ? nullptr : &*found;
}

void Arena::AddHandled(HandledRequest request) {
  record.handled.push_back(std::move(request));
  if (record.handled.size() > maxHandled) record.handled.erase(record.handled.begin());
}

online::ArenaDto Arena::GetState(const RequestInfo& info, int level) {
  record.level = level;
  RefillTokens(info);
  GiveUpOpenFight(record);
  Save();
  return ToDto(info);
}

online::ArenaDto Arena::ReplaceOpponents(const RequestInfo& info, int level) {
  record.level = level;
  RefillTokens(info);
  if (!FindHandled(info.requestId)) {
    AddHandled({.id = info.requestId});
    if (record.refreshTokens.count > 0) {
      GiveUpOpenFight(record);
      --record.refreshTokens.count;
      ++record.opponentSet;
      record.results.assign(opponentCount, ArenaFightResultEnum::Unknown);
    }
  }
  Save();
  return ToDto(info);
}

online::ArenaDto Arena::AddTokens(const RequestInfo& info, int fights, int refreshes) {
  RefillTokens(info);
  if (!FindHandled(info.requestId)) {
    AddHandled({.id = info.requestId});
    record.fightTokens.count += std::max(0, fights);
    record.refreshTokens.count += std::max(0, refreshes);
  }
  Save();
  return ToDto(info);
}

void Arena::Begin(const RequestInfo& info, const std::string& opponentId) {
  if (FindHandled(info.requestId)) return;
  AddHandled({.id = info.requestId});
  RefillTokens(info);
  GiveUpOpenFight(record);
  if (const std::optional<int> opponent = IndexOf(opponentId)) OpenFight(record, *opponent);
  Save();
}

online::FightRewardDto Arena::End(const RequestInfo& info, const std::string& opponentId, ArenaFightResultEnum result) {
  if (const HandledRequest* earlier = FindHandled(info.requestId))
    return earlier->fight.value_or(online::FightRewardDto());

  RefillTokens(info);
  online::FightRewardDto reward;
  const std::optional<int> opponent = IndexOf(opponentId);
  if (opponent && CloseFight(record, *opponent, result)) reward = RewardFor(info, result);
  AddHandled({.id = info.requestId, .fight = reward});
  Save();
  return reward;
}

std::optional<int> Arena::IndexOf(const std::string& opponentId) const {
  for (int index = 0; index < opponentCount; ++index)
    if (IdOf(record.opponentSet, index) == opponentId) return index;
  return {};
}

// Prizes of a fight

online::FightRewardDto Arena::RewardFor(const RequestInfo& info, ArenaFightResultEnum result) {
  online::FightRewardDto reward;
  reward.FightResult = result;
  if (result == heroWon) reward.FightWinReward = PrizeOfFight(info);
  reward.LeagueEnterReward = EnterLeague(info);
  return reward;
}

// One crystal, and the gold that a hero earns in 90 seconds. Restocking the market costs 120 seconds' worth of gold, so
// this is 3/4 of that price.
online::RewardDto Arena::PrizeOfFight(const RequestInfo& info) const {
  const int* restockPrice = info.stuff.ShopRefreshPrices.Find(info.stuff.Levels.Clamp(record.level));
  return {.Id = "fight-" + info.requestId,
          .Container = {.Hard = online::HardResourceDto{1},
                        .Soft = online::SoftResourceDto{restockPrice ? *restockPrice * 3 / 4 : 0}},
          .SourceType = RewardSource::ArenaSeasonFightWinReward,
          .Placement = online::RewardPlacement::Arena};
}

// Each league has a prize for heroes who enter it for the first time in this season.
std::optional<online::LeagueEnterRewardDto> Arena::EnterLeague(const RequestInfo& info) {
  const int previousLeague = LeagueAt(record.mostStars);
  record.mostStars = std::max(record.mostStars, record.stars);
  const int league = LeagueAt(record.mostStars);
  if (league == previousLeague) return {};

  online::LeagueEnterRewardDto reward = PrizeOfLeague(league);
  online::RewardDto& prize = *reward.FirstEnterReward;
  prize.Id = "league-" + info.requestId;
  prize.SourceType = RewardSource::ArenaSeasonLeagueEnterReward;
  prize.LocaleId = "arena_newleague";
  return reward;
}

// Seasons

void Arena::ChangeSeason(int64_t current) {
  const int64_t last = record.season;
  record.season = current;

  // If the clock was ahead and has been set back, no season has ended.
  const bool hasEnded = last < current;
  if (hasEnded) {
    if (record.hasFought) AddSeasonPrizes(last);
    record.hasFought = false;
    record.stars /= 2;
    record.mostStars = record.stars;
  }
  Save();
}

void Arena::AddSeasonPrizes(int64_t season) {
  const std::string id = fmt::format("season-{}-{}", online::ToId(hero), season);
  // After the clock was set back, the hero lives through some seasons again. Each is only paid once. The ids of its
  // prizes begin with `id`.
  const bool isPaid = std::ranges::any_of(record.prizes, [&id](const auto& prize) { return prize.Id.starts_with(id); });
  if (isPaid) return;

  const int place = PlaceWith(record.stars, season, now);
  record.prizes.push_back(
      MakeSeasonPrize(id + prizeSuffix, PrizeOfPlace(place), RewardSource::ArenaSeasonPlacesRewards));
  if (const int crystals = PrizeOfStars(record.stars))
    record.prizes.push_back(
        MakeSeasonPrize(id + "-stars" + prizeSuffix, crystals, RewardSource::ArenaSeasonStarsRewards));
}

// Responses

// Players meet different opponents, because each player has entered the arena at another time. The seed doesn't depend
// on the player's id, because that is random, and automatic runs of the game must always meet the same opponents.
int Arena::OpponentSeed() const {
  const bool isOldRecord = record.founded == 0;
  const std::string arena = isOldRecord ? name : fmt::format("{} {}", online::ToId(hero), record.founded);
  const std::string digest = engine::DigestOf(fmt::format("{} {}", arena, record.opponentSet));
  return std::stoi(digest.substr(0, 7), nullptr, 16);  // 7 hexadecimal digits fit into an int
}

online::ArenaDto Arena::ToDto(const RequestInfo& info) const {
  const config::ArenaConfig& config = info.stuff.ArenaConfig;
  online::ArenaDto response{
      .Tokens = {.FightTokens = record.fightTokens.count,
                 .RefreshTokens = record.refreshTokens.count,
                 .RefillRefreshTokensTime = record.refreshTokens.NextRefill(FreeRefreshTokens(config)),
                 .RefillFightTokensTime = record.fightTokens.NextRefill(FreeFightTokens(config))},
      .LastModified = now.UnixMilliseconds()};
  const int seed = OpponentSeed();
  const int level = info.stuff.Levels.Clamp(record.level);
  for (int index = 0; index < opponentCount; ++index) {
    const auto type = static_cast<online::CharacterType>((seed + index) % 2);  // both classes in every set
    const Matchup matchup{
        .Hero = hero, .Opponent = type, .Level = level - LevelsBelow(index, record.stars), .Stars = record.stars};
    auto opponent = MakeOpponent(info.stuff, matchup, seed + index);
    opponent.Id = IdOf(record.opponentSet, index);
    opponent.Name = InventedName(type, seed + index, info.language);
    opponent.Result = record.results.at(static_cast<size_t>(index));
    response.Bots.push_back(std::move(opponent));
  }
  return response;
}

// The player's own entry needs no name, because the game knows it.
online::SeasonDto Arena::GetSeason(const std::string& language) const {
  const online::SeasonConfigDto season = MakeSeasonConfig(record.season);
  online::SeasonDto response{.Id = std::to_string(record.season),
                             .StartUnixTimeSeconds = season.StartUnixTimeSeconds,
                             .EndUnixTimeSeconds = season.EndUnixTimeSeconds,
                             .Leaderboard = MakeLeaderboard(record.season, now, hero, language)};

  // The player's entry is inserted at their place. All entries from there on move down.
  const int place = PlaceWith(record.stars, record.season, now);
  response.OwnPosition = {.CharacterId = online::ToId(hero),
                          .Rating = record.stars,
                          .RatingAchieved = record.mostStars,
                          .Stars = record.stars,
                          .Place = place};
  const auto own = response.Leaderboard.begin() + place - 1;
  for (auto entry = own; entry != response.Leaderboard.end(); ++entry) ++entry->Place;
  response.Leaderboard.insert(own, *response.OwnPosition);
  return response;
}

}  // namespace server
