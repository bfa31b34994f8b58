#include "game/server/Arena.h"

#include <algorithm>

#include "engine/data/Signer.h"
#include "game/config/StuffTables.h"
#include "game/server/Names.h"
#include "game/server/Opponents.h"
#include "game/server/RecordFiles.h"
#include "game/server/Season.h"

namespace server {

using online::ArenaFightResultEnum;
using online::RewardSource;

namespace {

constexpr int opponentCount = 3;
constexpr size_t maxAnswered = 20;
constexpr int64_t hour = 3'600'000;
constexpr int64_t fightTokenInterval = hour, refreshTokenInterval = 4 * hour;

// Adds `amount` tokens per elapsed interval, up to `max`. If the wait began in the future, the clock was ahead then,
// and the wait starts again now.
void Refill(Tokens& tokens, int amount, int max, int64_t interval, int64_t now) {
  if (tokens.count >= max || tokens.since > now) tokens.since = now;
  const int64_t intervals = (now - tokens.since) / interval;
  tokens.since += intervals * interval;
  if (intervals > 0) tokens.count = static_cast<int>(std::min<int64_t>(max, tokens.count + intervals * amount));
}

int64_t NextRefill(const Tokens& tokens, int max, int64_t interval) {
  return tokens.count < max ? tokens.since + interval : 0;
}

std::string IdOf(int set, int index) {
  return fmt::format("{}-{}", set, index);
}

// How far an opponent's level is below the hero's. Progress while the game is closed raises a hero's level faster than
// their gear improves, so equal opponents would beat them. With few stars, they meet weaker ones first.
int LevelsBelow(int index, int stars) {
  constexpr int fewStars = 20;
  return stars < fewStars ? opponentCount - 1 - index : 0;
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
  EndSeason();
}

void Arena::Save() const {
  SaveRecord(files, name, record);
}

// Each season ends only once, even if the clock was ahead and has been set back: going back in time ends no season, and
// prizes that have been paid are recognised by their ids.
void Arena::EndSeason() {
  const int64_t current = SeasonOf(now), last = std::exchange(record.season, current);
  if (last == 0 || last == current) return;
  if (last < current) {
    const std::string id = fmt::format("season-{}-{}", online::ToId(hero), last);
    const bool isPaid =
        std::ranges::any_of(record.prizes, [&id](const auto& prize) { return prize.Id.starts_with(id); });
    if (std::exchange(record.hasFought, false) && !isPaid) {
      const int place = PlaceWith(record.stars, last, now);
      record.prizes.push_back(
          MakeSeasonPrize(id + prizeSuffix, PrizeOfPlace(place), RewardSource::ArenaSeasonPlacesRewards));
      if (const int crystals = PrizeOfStars(record.stars))
        record.prizes.push_back(
            MakeSeasonPrize(id + "-stars" + prizeSuffix, crystals, RewardSource::ArenaSeasonStarsRewards));
    }
    record.stars /= 2;
    record.best = record.stars;
  }
  Save();
}

void Arena::RefillTokens(const RequestInfo& info) {
  const config::ArenaConfig& rules = info.stuff.ArenaConfig;
  Refill(record.fights, 1, rules.MaxFightTokens, fightTokenInterval, now.UnixMilliseconds());
  Refill(record.others, rules.MaxRefreshTokens, rules.MaxRefreshTokens, refreshTokenInterval, now.UnixMilliseconds());
}

bool Arena::IsNew(const std::string& request) {
  if (std::ranges::count(record.answered, request, &HandledRequest::id) > 0) return false;
  record.answered.push_back({.id = request});
  if (record.answered.size() > maxAnswered) record.answered.erase(record.answered.begin());
  return true;
}

void Arena::GiveUp() {
  if (record.open >= 0) RecordResult(ArenaFightResultEnum::BotWin);
}

void Arena::RecordResult(ArenaFightResultEnum result) {
  record.results.at(static_cast<size_t>(std::exchange(record.open, -1))) = result;
  if (result == ArenaFightResultEnum::Unknown) {
    ++record.fights.count;
    return;
  }
  record.hasFought = true;
  record.stars = std::max(0, record.stars + (result == ArenaFightResultEnum::BotLoss ? 1 : -1));
}

online::ArenaDto Arena::GetState(const RequestInfo& info, int level) {
  record.level = level;
  RefillTokens(info);
  GiveUp();
  Save();
  return ToDto(info);
}

online::ArenaDto Arena::ReplaceOpponents(const RequestInfo& info, int level) {
  record.level = level;
  RefillTokens(info);
  if (IsNew(info.requestId) && record.others.count > 0) {
    GiveUp();
    --record.others.count;
    ++record.set;
    record.results.assign(opponentCount, ArenaFightResultEnum::Unknown);
  }
  Save();
  return ToDto(info);
}

online::ArenaDto Arena::AddTokens(const RequestInfo& info, int fights, int refreshes) {
  RefillTokens(info);
  if (IsNew(info.requestId)) {
    record.fights.count += std::max(0, fights);
    record.others.count += std::max(0, refreshes);
  }
  Save();
  return ToDto(info);
}

// -1 if these opponents have been replaced since.
int Arena::IndexOf(const std::string& opponent) const {
  for (int index = 0; index < opponentCount; ++index)
    if (IdOf(record.set, index) == opponent) return index;
  return -1;
}

// Another device may have spent the last token in the meantime. The fight has already started, so it counts anyway.
void Arena::StartFight(int index) {
  if (index < 0) return;
  record.open = index;
  record.fights.count = std::max(0, record.fights.count - 1);
}

// The request that started the fight may have been lost, or the fight was given up before this result arrived. The
// result counts anyway.
void Arena::ReopenFight(int index) {
  if (index < 0 || record.results.at(static_cast<size_t>(index)) == ArenaFightResultEnum::BotLoss) return;
  if (record.results.at(static_cast<size_t>(index)) == ArenaFightResultEnum::Unknown) return StartFight(index);
  record.open = index;
  ++record.stars;  // the defeat no longer counts
}

void Arena::Begin(const RequestInfo& info, const std::string& opponent) {
  RefillTokens(info);
  if (!IsNew(info.requestId)) return;
  GiveUp();
  StartFight(IndexOf(opponent));
  Save();
}

online::FightRewardDto Arena::End(const RequestInfo& info, const std::string& opponent, ArenaFightResultEnum result) {
  RefillTokens(info);
  if (!IsNew(info.requestId)) {
    const auto response = std::ranges::find(record.answered, info.requestId, &HandledRequest::id)->fight;
    return response.value_or(online::FightRewardDto());
  }
  const int index = IndexOf(opponent);
  if (record.open < 0) ReopenFight(index);
  online::FightRewardDto response;
  if (record.open >= 0 && record.open == index) {
    RecordResult(result);
    response.FightResult = result;
    if (result == ArenaFightResultEnum::BotLoss) response.FightWinReward = PrizeOfFight(info);
    if (LeagueAt(record.stars) > LeagueAt(record.best)) {
      response.LeagueEnterReward = PrizeOfLeague(LeagueAt(record.stars));
      online::RewardDto& prize = *response.LeagueEnterReward->FirstEnterReward;
      prize.Id = "league-" + info.requestId;
      prize.SourceType = RewardSource::ArenaSeasonLeagueEnterReward;
      prize.LocaleId = "arena_newleague";
    }
    record.best = std::max(record.best, record.stars);
  }
  record.answered.back().fight = response;
  Save();
  return response;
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

// Differs between players, but not between two offscreen runs, whose accounts have random ids.
int Arena::OpponentSeed() const {
  const std::string arena = record.founded ? fmt::format("{} {}", online::ToId(hero), record.founded) : name;
  return std::stoi(engine::DigestOf(fmt::format("{} {}", arena, record.set)).substr(0, 7), nullptr, 16);
}

online::ArenaDto Arena::ToDto(const RequestInfo& info) const {
  const config::ArenaConfig& rules = info.stuff.ArenaConfig;
  online::ArenaDto response{
      .Tokens = {.FightTokens = record.fights.count,
                 .RefreshTokens = record.others.count,
                 .RefillRefreshTokensTime = NextRefill(record.others, rules.MaxRefreshTokens, refreshTokenInterval),
                 .RefillFightTokensTime = NextRefill(record.fights, rules.MaxFightTokens, fightTokenInterval)},
      .LastModified = now.UnixMilliseconds()};
  const int seed = OpponentSeed();
  const int level = info.stuff.Levels.Clamp(record.level);
  for (int index = 0; index < opponentCount; ++index) {
    const auto type = static_cast<online::CharacterType>((seed + index) % 2);  // both classes in every set
    const Challenger challenger{hero, level - LevelsBelow(index, record.stars), record.stars};
    auto opponent = MakeOpponent(info.stuff, challenger, type, seed + index);
    opponent.Id = IdOf(record.set, index);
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
  const int place = PlaceWith(record.stars, record.season, now);
  response.OwnPosition = {.CharacterId = online::ToId(hero),
                          .Rating = record.stars,
                          .RatingAchieved = record.best,
                          .Stars = record.stars,
                          .Place = place};
  for (auto entry = response.Leaderboard.begin() + place - 1; entry != response.Leaderboard.end(); ++entry)
    ++entry->Place;
  response.Leaderboard.insert(response.Leaderboard.begin() + place - 1, *response.OwnPosition);
  return response;
}

}  // namespace server
