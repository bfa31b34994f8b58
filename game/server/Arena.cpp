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
constexpr size_t maxHandled = 20;

// Tokens that a hero receives for free: so many after each interval, but only until there are `max`.
struct RefillRule {
  int amount = 0;
  int max = 0;
  int64_t interval = 0;  // milliseconds
};
constexpr int64_t hour = 3'600'000;

RefillRule FightTokenRule(const config::ArenaConfig& rules) {
  return {.amount = 1, .max = rules.MaxFightTokens, .interval = hour};
}
RefillRule RefreshTokenRule(const config::ArenaConfig& rules) {
  return {.amount = rules.MaxRefreshTokens, .max = rules.MaxRefreshTokens, .interval = 4 * hour};
}

void Refill(Tokens& tokens, const RefillRule& rule, int64_t now) {
  const bool isFull = tokens.count >= rule.max;
  const bool wasClockAhead = tokens.since > now;
  if (isFull || wasClockAhead) tokens.since = now;  // the next wait begins now

  const int64_t intervals = (now - tokens.since) / rule.interval;
  if (intervals == 0) return;
  tokens.since += intervals * rule.interval;
  tokens.count = static_cast<int>(std::min<int64_t>(rule.max, tokens.count + intervals * rule.amount));
}

// Unix milliseconds; 0 if there are enough tokens.
int64_t NextRefill(const Tokens& tokens, const RefillRule& rule) {
  return tokens.count < rule.max ? tokens.since + rule.interval : 0;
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
  record.lostStars.resize(opponentCount);
  EndSeason();
}

void Arena::Save() const {
  SaveRecord(files, name, record);
}

// Seasons

// The clock may have been ahead and then set back. Going back in time ends no season.
void Arena::EndSeason() {
  const int64_t last = record.season;
  const int64_t current = SeasonOf(now);
  record.season = current;
  const bool isFirstVisit = last == 0;
  if (isFirstVisit || last == current) return;

  if (last < current) {
    if (record.hasFought) AddSeasonPrizes(last);
    record.hasFought = false;
    record.stars /= 2;
    record.mostStars = record.stars;
  }
  Save();
}

void Arena::AddSeasonPrizes(int64_t season) {
  const std::string id = fmt::format("season-{}-{}", online::ToId(hero), season);
  const bool isPaid = std::ranges::any_of(record.prizes, [&id](const auto& prize) { return prize.Id.starts_with(id); });
  if (isPaid) return;  // the clock was ahead before, so this season has ended twice

  const int place = PlaceWith(record.stars, season, now);
  record.prizes.push_back(
      MakeSeasonPrize(id + prizeSuffix, PrizeOfPlace(place), RewardSource::ArenaSeasonPlacesRewards));
  if (const int crystals = PrizeOfStars(record.stars))
    record.prizes.push_back(
        MakeSeasonPrize(id + "-stars" + prizeSuffix, crystals, RewardSource::ArenaSeasonStarsRewards));
}

// Requests

void Arena::RefillTokens(const RequestInfo& info) {
  const config::ArenaConfig& rules = info.stuff.ArenaConfig;
  Refill(record.fightTokens, FightTokenRule(rules), now.UnixMilliseconds());
  Refill(record.refreshTokens, RefreshTokenRule(rules), now.UnixMilliseconds());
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
  GiveUpOpenFight();
  Save();
  return ToDto(info);
}

online::ArenaDto Arena::ReplaceOpponents(const RequestInfo& info, int level) {
  record.level = level;
  RefillTokens(info);
  if (!FindHandled(info.requestId)) {
    AddHandled({.id = info.requestId});
    if (record.refreshTokens.count > 0) {
      GiveUpOpenFight();
      --record.refreshTokens.count;
      ++record.set;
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

void Arena::Begin(const RequestInfo& info, const std::string& opponent) {
  RefillTokens(info);
  if (FindHandled(info.requestId)) return;
  AddHandled({.id = info.requestId});
  GiveUpOpenFight();
  const int index = IndexOf(opponent);
  if (index >= 0) StartFight(index);
  Save();
}

online::FightRewardDto Arena::End(const RequestInfo& info, const std::string& opponent, ArenaFightResultEnum result) {
  RefillTokens(info);
  if (const HandledRequest* earlier = FindHandled(info.requestId))
    return earlier->fight.value_or(online::FightRewardDto());

  online::FightRewardDto response;
  const int index = IndexOf(opponent);
  if (index >= 0 && record.openFight < 0) ReopenFight(index);
  const bool isFightOpen = index >= 0 && record.openFight == index;
  if (isFightOpen) {
    CloseFight(result);
    response = RewardFor(info, result);
    record.mostStars = std::max(record.mostStars, record.stars);
  }
  AddHandled({.id = info.requestId, .fight = response});
  Save();
  return response;
}

// Fights

// -1 if this opponent has been replaced since.
int Arena::IndexOf(const std::string& opponent) const {
  for (int index = 0; index < opponentCount; ++index)
    if (IdOf(record.set, index) == opponent) return index;
  return -1;
}

// The game has already started the fight. So it counts even if another device has spent the last token in the meantime.
void Arena::StartFight(int opponent) {
  record.openFight = opponent;
  record.fightTokens.count = std::max(0, record.fightTokens.count - 1);
}

// Called when a result arrives without an open fight. The last result against this opponent shows why there is none.
void Arena::ReopenFight(int opponent) {
  switch (record.results.at(static_cast<size_t>(opponent))) {
    case ArenaFightResultEnum::Unknown:  // the request that began the fight was lost
      return StartFight(opponent);
    case ArenaFightResultEnum::BotWin:  // the fight was given up too early, which cost a star if the hero had any
      record.openFight = opponent;
      record.stars += record.lostStars.at(static_cast<size_t>(opponent));
      return;
    case ArenaFightResultEnum::BotLoss:  // the hero has already won this fight, so there is nothing to reopen
      return;
  }
}

void Arena::GiveUpOpenFight() {
  if (record.openFight >= 0) CloseFight(ArenaFightResultEnum::BotWin);
}

void Arena::CloseFight(ArenaFightResultEnum result) {
  const auto opponent = static_cast<size_t>(record.openFight);
  record.results.at(opponent) = result;
  record.openFight = -1;

  const bool wasCancelled = result == ArenaFightResultEnum::Unknown;
  if (wasCancelled) {
    ++record.fightTokens.count;
    return;
  }
  const bool isWon = result == ArenaFightResultEnum::BotLoss;
  const int lostStars = isWon ? 0 : std::min(1, record.stars);
  record.hasFought = true;
  record.lostStars.at(opponent) = lostStars;
  record.stars += isWon ? 1 : -lostStars;
}

// Rewards

// Each league is rewarded when the hero enters it for the first time in a season.
online::FightRewardDto Arena::RewardFor(const RequestInfo& info, ArenaFightResultEnum result) const {
  online::FightRewardDto reward;
  reward.FightResult = result;
  if (result == ArenaFightResultEnum::BotLoss) reward.FightWinReward = PrizeOfFight(info);

  const int league = LeagueAt(record.stars);
  if (league > LeagueAt(record.mostStars)) {
    reward.LeagueEnterReward = PrizeOfLeague(league);
    online::RewardDto& prize = *reward.LeagueEnterReward->FirstEnterReward;
    prize.Id = "league-" + info.requestId;
    prize.SourceType = RewardSource::ArenaSeasonLeagueEnterReward;
    prize.LocaleId = "arena_newleague";
  }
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

// Responses

// Differs between players, but not between two offscreen runs, whose accounts have random ids.
int Arena::OpponentSeed() const {
  const std::string arena = record.founded ? fmt::format("{} {}", online::ToId(hero), record.founded) : name;
  return std::stoi(engine::DigestOf(fmt::format("{} {}", arena, record.set)).substr(0, 7), nullptr, 16);
}

online::ArenaDto Arena::ToDto(const RequestInfo& info) const {
  const config::ArenaConfig& rules = info.stuff.ArenaConfig;
  online::ArenaDto response{
      .Tokens = {.FightTokens = record.fightTokens.count,
                 .RefreshTokens = record.refreshTokens.count,
                 .RefillRefreshTokensTime = NextRefill(record.refreshTokens, RefreshTokenRule(rules)),
                 .RefillFightTokensTime = NextRefill(record.fightTokens, FightTokenRule(rules))},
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
