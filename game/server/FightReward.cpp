/*
 * Builds the rewards for one fight from the arena record as it stands after the result was
 * counted. Victory and league are judged separately, so either reward can come without the other.
 * Of the record, only `mostStars` changes.
 */
#include "game/server/FightReward.h"

#include <algorithm>

#include "game/config/Tables.h"
#include "game/server/ArenaFights.h"
#include "game/server/Season.h"

namespace server {

namespace {

// One crystal, and the gold that a hero earns in 90 seconds. Restocking the market costs 120 seconds' worth of gold, so
// this is 3/4 of that price.
online::RewardDto RewardOfVictory(int heroLevel, const std::string& fightId, const config::Tables& tables) {
  // Without a price for this level, a victory still gives the crystal, but 0 gold. The division
  // rounds down: a price of 101 gives 303 / 4 = 75.
  const int* restockPrice = tables.shopRefreshPrices.Find(tables.levels.Clamp(heroLevel));
  return {.Id = "fight-" + fightId,
          .Container = {.Hard = online::HardResourceDto{1},
                        .Soft = online::SoftResourceDto{restockPrice ? *restockPrice * 3 / 4 : 0}},
          .SourceType = online::RewardSource::ArenaSeasonFightWinReward,
          .Placement = online::RewardPlacement::Arena};
}

online::LeagueEnterRewardDto RewardOfLeague(int league, const std::string& fightId) {
  online::LeagueEnterRewardDto reward = PrizeOfLeague(league);
  // This relies on PrizeOfLeague to fill FirstEnterReward. The prefix keeps the id different from
  // that of the victory, since one fight can give both.
  reward.FirstEnterReward->Id = "league-" + fightId;
  reward.FirstEnterReward->SourceType = online::RewardSource::ArenaSeasonLeagueEnterReward;
  reward.FirstEnterReward->LocaleId = "arena_newleague";
  return reward;
}

}  // namespace

online::FightRewardDto TakeFightReward(ArenaRecord& arena, online::ArenaFightResultEnum result,
                                       const std::string& fightId, const config::Tables& tables) {
  online::FightRewardDto reward{.FightResult = result};
  if (result == online::heroWon) reward.FightWinReward = RewardOfVictory(arena.level, fightId, tables);

  // Read this before `mostStars` is raised below, or no league would ever look new. A hero who
  // drops out of a league and returns gets nothing, because `mostStars` keeps the peak.
  const int highestLeague = LeagueAt(arena.mostStars);
  if (LeagueAt(arena.stars) > highestLeague) reward.LeagueEnterReward = RewardOfLeague(LeagueAt(arena.stars), fightId);
  arena.mostStars = std::max(arena.mostStars, arena.stars);
  return reward;
}

}  // namespace server
