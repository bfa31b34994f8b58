#include "game/server/Arena.h"

#include <algorithm>

#include "engine/data/Signer.h"
#include "game/config/StuffTables.h"
#include "game/server/Kept.h"
#include "game/server/Names.h"
#include "game/server/Opponents.h"
#include "game/server/Season.h"

namespace server {

using online::ArenaFightResultEnum;
using online::RewardSource;

namespace {

constexpr int opponents = 3;
constexpr size_t answersKept = 20;
constexpr int64_t hour = 3'600'000;
constexpr int64_t pauseBetweenFights = hour, pauseBetweenSets = 4 * hour;

// Adds `each` tokens per elapsed pause, up to `most`. If the last one is in the future, the clock was ahead then, and
// the wait starts again now.
void WaitFor(Tokens& tokens, int each, int most, int64_t pause, int64_t now) {
  if (tokens.count >= most || tokens.since > now) tokens.since = now;
  const int64_t pauses = (now - tokens.since) / pause;
  tokens.since += pauses * pause;
  if (pauses > 0) tokens.count = static_cast<int>(std::min<int64_t>(most, tokens.count + pauses * each));
}

int64_t NextAfter(const Tokens& tokens, int most, int64_t pause) {
  return tokens.count < most ? tokens.since + pause : 0;
}

std::string IdOf(int set, int place) {
  return fmt::format("{}-{}", set, place);
}

// How far an opponent's level is below the hero's. Progress while the game is closed raises a hero's level faster than
// their gear improves, so equal opponents would beat them. With few stars, they meet weaker ones first.
int LevelsBelow(int place, int stars) {
  constexpr int fewStars = 20;
  return stars < fewStars ? opponents - 1 - place : 0;
}

online::RewardDto SeasonsPrize(std::string id, int crystals, RewardSource source) {
  return {.Id = std::move(id),
          .Container = {.Hard = online::HardResourceDto{crystals}},
          .SourceType = source,
          .Placement = online::RewardPlacement::Arena,
          .LocaleId = "arena_seasonover"};
}

}  // namespace

Arena::Arena(const engine::Files& files, const std::string& player, online::CharacterType hero, std::string mark,
             engine::DateTime now)
    : files(files),
      name(fmt::format("{}.arena.{}", player, online::ToId(hero))),
      hero(hero),
      mark(std::move(mark)),
      now(now),
      record(LookFor<ArenaRecord>(files, name).value_or(ArenaRecord())) {
  record.results.resize(opponents);
  EndSeason();
}

void Arena::Keep() const {
  server::Keep(files, name, record);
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
      record.prizes.push_back(SeasonsPrize(id + mark, PrizeOfPlace(place), RewardSource::ArenaSeasonPlacesRewards));
      if (const int crystals = PrizeOfStars(record.stars))
        record.prizes.push_back(SeasonsPrize(id + "-stars" + mark, crystals, RewardSource::ArenaSeasonStarsRewards));
    }
    record.stars /= 2;
    record.best = record.stars;
  }
  Keep();
}

void Arena::WaitForTokens(const Guest& guest) {
  const config::ArenaConfig& rules = guest.stuff.ArenaConfig;
  WaitFor(record.fights, 1, rules.MaxFightTokens, pauseBetweenFights, now.UnixMilliseconds());
  WaitFor(record.others, rules.MaxRefreshTokens, rules.MaxRefreshTokens, pauseBetweenSets, now.UnixMilliseconds());
}

bool Arena::IsNew(const std::string& request) {
  if (std::ranges::count(record.answered, request, &Answered::id) > 0) return false;
  record.answered.push_back({.id = request});
  if (record.answered.size() > answersKept) record.answered.erase(record.answered.begin());
  return true;
}

void Arena::GiveUp() {
  if (record.open >= 0) Count(ArenaFightResultEnum::BotWin);
}

void Arena::Count(ArenaFightResultEnum result) {
  record.results.at(static_cast<size_t>(std::exchange(record.open, -1))) = result;
  if (result == ArenaFightResultEnum::Unknown) {
    ++record.fights.count;
    return;
  }
  record.hasFought = true;
  record.stars = std::max(0, record.stars + (result == ArenaFightResultEnum::BotLoss ? 1 : -1));
}

online::ArenaDto Arena::Look(const Guest& guest, int level) {
  record.level = level;
  WaitForTokens(guest);
  GiveUp();
  Keep();
  return Tell(guest);
}

online::ArenaDto Arena::TakeOthers(const Guest& guest, int level) {
  record.level = level;
  WaitForTokens(guest);
  if (IsNew(guest.request) && record.others.count > 0) {
    GiveUp();
    --record.others.count;
    ++record.set;
    record.results.assign(opponents, ArenaFightResultEnum::Unknown);
  }
  Keep();
  return Tell(guest);
}

online::ArenaDto Arena::TakeTokens(const Guest& guest, int fights, int others) {
  WaitForTokens(guest);
  if (IsNew(guest.request)) {
    record.fights.count += std::max(0, fights);
    record.others.count += std::max(0, others);
  }
  Keep();
  return Tell(guest);
}

// -1 if these opponents have been replaced since.
int Arena::PlaceOf(const std::string& opponent) const {
  for (int place = 0; place < opponents; ++place)
    if (IdOf(record.set, place) == opponent) return place;
  return -1;
}

// Another device may have spent the last token in the meantime. The fight has already started, so it counts anyway.
void Arena::Open(int place) {
  if (place < 0) return;
  record.open = place;
  record.fights.count = std::max(0, record.fights.count - 1);
}

// The request that started the fight may have been lost, or the fight was given up before this result arrived. The
// result counts anyway.
void Arena::OpenAgain(int place) {
  if (place < 0 || record.results.at(static_cast<size_t>(place)) == ArenaFightResultEnum::BotLoss) return;
  if (record.results.at(static_cast<size_t>(place)) == ArenaFightResultEnum::Unknown) return Open(place);
  record.open = place;
  ++record.stars;
}

void Arena::Begin(const Guest& guest, const std::string& opponent) {
  WaitForTokens(guest);
  if (!IsNew(guest.request)) return;
  GiveUp();
  Open(PlaceOf(opponent));
  Keep();
}

online::FightRewardDto Arena::End(const Guest& guest, const std::string& opponent, ArenaFightResultEnum result) {
  WaitForTokens(guest);
  if (!IsNew(guest.request)) {
    const auto told = std::ranges::find(record.answered, guest.request, &Answered::id)->fight;
    return told.value_or(online::FightRewardDto());
  }
  const int place = PlaceOf(opponent);
  if (record.open < 0) OpenAgain(place);
  online::FightRewardDto told;
  if (record.open >= 0 && record.open == place) {
    Count(result);
    told.FightResult = result;
    if (result == ArenaFightResultEnum::BotLoss) told.FightWinReward = PrizeOfFight(guest);
    if (LeagueAt(record.stars) > LeagueAt(record.best)) {
      told.LeagueEnterReward = PrizeOfLeague(LeagueAt(record.stars));
      online::RewardDto& prize = *told.LeagueEnterReward->FirstEnterReward;
      prize.Id = "league-" + guest.request;
      prize.SourceType = RewardSource::ArenaSeasonLeagueEnterReward;
      prize.LocaleId = "arena_newleague";
    }
    record.best = std::max(record.best, record.stars);
  }
  record.answered.back().fight = told;
  Keep();
  return told;
}

// One crystal, and the gold that a hero earns in 90 seconds. Restocking the market costs 120 seconds' worth of gold, so
// this is 3/4 of that price.
online::RewardDto Arena::PrizeOfFight(const Guest& guest) const {
  const int* goods = guest.stuff.ShopRefreshPrices.Find(guest.stuff.Levels.Clamp(record.level));
  return {
      .Id = "fight-" + guest.request,
      .Container = {.Hard = online::HardResourceDto{1}, .Soft = online::SoftResourceDto{goods ? *goods * 3 / 4 : 0}},
      .SourceType = RewardSource::ArenaSeasonFightWinReward,
      .Placement = online::RewardPlacement::Arena};
}

online::ArenaDto Arena::Tell(const Guest& guest) const {
  const config::ArenaConfig& rules = guest.stuff.ArenaConfig;
  online::ArenaDto told{
      .Tokens = {.FightTokens = record.fights.count,
                 .RefreshTokens = record.others.count,
                 .RefillRefreshTokensTime = NextAfter(record.others, rules.MaxRefreshTokens, pauseBetweenSets),
                 .RefillFightTokensTime = NextAfter(record.fights, rules.MaxFightTokens, pauseBetweenFights)},
      .LastModified = now.UnixMilliseconds()};
  const int seed = std::stoi(engine::DigestOf(fmt::format("{} {}", name, record.set)).substr(0, 7), nullptr, 16);
  const int level = guest.stuff.Levels.Clamp(record.level);
  for (int place = 0; place < opponents; ++place) {
    const auto type = static_cast<online::CharacterType>((seed + place) % 2);  // both classes in every set
    const Challenger challenger{hero, level - LevelsBelow(place, record.stars), record.stars};
    auto opponent = MakeOpponent(guest.stuff, challenger, type, seed + place);
    opponent.Id = IdOf(record.set, place);
    opponent.Name = InventedName(type, seed + place, guest.language);
    opponent.Result = record.results.at(static_cast<size_t>(place));
    told.Bots.push_back(std::move(opponent));
  }
  return told;
}

// The player's own entry needs no name, because the game knows it.
online::SeasonDto Arena::TellRanks(const std::string& language) const {
  const online::SeasonConfigDto season = TellSeason(record.season);
  online::SeasonDto told{.Id = std::to_string(record.season),
                         .StartUnixTimeSeconds = season.StartUnixTimeSeconds,
                         .EndUnixTimeSeconds = season.EndUnixTimeSeconds,
                         .Leaderboard = server::TellRanks(record.season, now, hero, language)};
  const int place = PlaceWith(record.stars, record.season, now);
  told.OwnPosition = {.CharacterId = online::ToId(hero),
                      .Rating = record.stars,
                      .RatingAchieved = record.best,
                      .Stars = record.stars,
                      .Place = place};
  for (auto behind = told.Leaderboard.begin() + place - 1; behind != told.Leaderboard.end(); ++behind) ++behind->Place;
  told.Leaderboard.insert(told.Leaderboard.begin() + place - 1, *told.OwnPosition);
  return told;
}

}  // namespace server
