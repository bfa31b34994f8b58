/*
 * Handles the requests about one hero's arena on a record loaded from a file. The constructor
 * brings the record into the current season. The functions that change it refill the tokens first.
 * Except for GetState, they then return early if the request id is already in the handled list;
 * otherwise they apply the change, note the id and save.
 */
#include "game/server/Arena.h"

#include <algorithm>

#include "game/config/Tables.h"
#include "game/foundation/Numbers.h"
#include "game/model/modes/ArenaTokens.h"
#include "game/server/ArenaFights.h"
#include "game/server/FightReward.h"
#include "game/server/OpponentSet.h"
#include "game/server/Ranking.h"
#include "game/server/RecordFiles.h"
#include "game/server/Season.h"
#include "game/server/SeasonChange.h"

namespace server {

// If the record is damaged, the hero begins again. Otherwise, the player couldn't even log in.
static ArenaRecord LoadArena(const engine::Files& files, const std::string& fileName, engine::DateTime now) {
  const ArenaRecord newRecord{.founded = now.UnixMilliseconds(), .season = SeasonOf(now)};
  try {
    const ArenaRecord record = LoadRecord<ArenaRecord>(files, fileName).value_or(newRecord);
    // A save with an empty arena text leads to a default record, whose season is 0. If it were
    // kept, the constructor would end a season that the hero never played.
    const bool isNew = record.season == 0;
    return isNew ? newRecord : record;
  } catch (const DamagedRecord&) {
    return newRecord;
  }
}

Arena::Arena(const engine::Files& files, const std::string& fileName, online::CharacterType hero, engine::DateTime now)
    : files(files), fileName(fileName), hero(hero), now(now) {
  record = LoadArena(files, fileName, now);
  // EndFight reads the results by index with at(), which would throw on the empty list of a new
  // record.
  record.results.resize(opponentCount);

  if (record.season != SeasonOf(now)) {
    ChangeSeason(record, hero, now);
    // GetSeason doesn't save, so without this the next request would load the old season and
    // change it again.
    Save();
  }
}

void Arena::Save() const {
  SaveRecord(files, fileName, record);
}

void Arena::RefillTokens(const RequestInfo& info) {
  const config::ArenaConfig& config = info.tables.arenaConfig;
  record.fightTokens = Refilled(record.fightTokens, model::FreeFightTokens(config), now.UnixMilliseconds());
  record.refreshTokens = Refilled(record.refreshTokens, model::FreeRefreshTokens(config), now.UnixMilliseconds());
}

const HandledRequest* Arena::FindHandled(const RequestInfo& info) const {
  const auto found = std::ranges::find(record.handled, info.requestId, &HandledRequest::id);
  return found == record.handled.end() ? nullptr : &*found;
}

void Arena::AddHandled(HandledRequest request) {
  constexpr size_t maxHandled = 20;
  record.handled.push_back(std::move(request));
  // The 21st request pushes out the oldest. A repeat of that one would then count as new.
  if (record.handled.size() > maxHandled) record.handled.erase(record.handled.begin());
}

// Requests

online::ArenaDto Arena::GetState(const RequestInfo& info, int heroLevel) {
  // There is no check for a repeated request, as a second call changes no stars: with 5 stars and
  // an open fight, the first call leaves 4 stars and no open fight, so the second finds nothing to
  // give up.
  record.level = heroLevel;
  RefillTokens(info);
  GiveUpFight(record);  // the game only asks for the state when the fight is over
  Save();
  return ToDto(info);
}

online::ArenaDto Arena::ReplaceOpponents(const RequestInfo& info, int heroLevel) {
  record.level = heroLevel;
  RefillTokens(info);
  if (FindHandled(info)) return ToDto(info);

  // Must come before the new set: the open fight is only an index, which would then point to one
  // of the new opponents.
  GiveUpFight(record);
  record.refreshTokens.count = std::max(0, record.refreshTokens.count - 1);
  ++record.opponentSet;
  record.results.assign(opponentCount, online::noResult);
  AddHandled({.id = info.requestId});
  Save();
  return ToDto(info);
}

online::ArenaDto Arena::AddTokens(const RequestInfo& info, int fights, int refreshes) {
  RefillTokens(info);
  if (FindHandled(info)) return ToDto(info);

  record.fightTokens.count = foundation::Sum(record.fightTokens.count, std::max(0, fights));
  record.refreshTokens.count = foundation::Sum(record.refreshTokens.count, std::max(0, refreshes));
  AddHandled({.id = info.requestId});
  Save();
  return ToDto(info);
}

void Arena::Begin(const RequestInfo& info, const std::string& opponentId) {
  RefillTokens(info);
  // Must come before GiveUpFight, or a repeated report would turn the very fight that it began
  // into a defeat.
  if (FindHandled(info)) return;

  GiveUpFight(record);
  // An unknown opponent costs no token, but the request still counts as handled.
  if (const std::optional<int> opponent = FindOpponent(record, opponentId)) BeginFight(record, *opponent);
  AddHandled({.id = info.requestId});
  Save();
}

online::FightRewardDto Arena::End(const RequestInfo& info, const std::string& opponentId,
                                  online::ArenaFightResultEnum result) {
  RefillTokens(info);
  if (const HandledRequest* earlier = FindHandled(info)) return earlier->fight.value_or(online::FightRewardDto());

  online::FightRewardDto reward;
  const std::optional<int> opponent = FindOpponent(record, opponentId);  // nullopt if it has been replaced
  const bool isCounted = opponent && EndFight(record, *opponent, result);
  if (isCounted) reward = TakeFightReward(record, result, info.requestId, info.tables);
  // An empty reward is stored too, so a repeated report gets the same answer and isn't judged
  // again.
  AddHandled({.id = info.requestId, .fight = reward});
  Save();
  return reward;
}

online::SeasonDto Arena::GetSeason(const std::string& language) const {
  return MakeRanking(record, hero, now, language);
}

// Doesn't refill the tokens itself, so a function that does must have run before on this arena.
online::ArenaDto Arena::ToDto(const RequestInfo& info) const {
  const config::ArenaConfig& config = info.tables.arenaConfig;
  return {.Tokens = {.FightTokens = std::max(0, record.fightTokens.count),
                     .RefreshTokens = std::max(0, record.refreshTokens.count),
                     .RefillRefreshTokensTime = NextRefill(record.refreshTokens, model::FreeRefreshTokens(config)),
                     .RefillFightTokensTime = NextRefill(record.fightTokens, model::FreeFightTokens(config))},
          .Bots = MakeOpponentSet(record, hero, info.tables, info.language),
          .LastModified = now.UnixMilliseconds(),
          .ForSave = WriteForSave(record)};
}

}  // namespace server
