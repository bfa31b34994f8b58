#pragma once
#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "game/server/ArenaRecord.h"

namespace config {
struct StuffTables;
}

namespace server {

// One hero's arena. It has three opponents at a time, tokens that pay for fights and for new opponents, and the stars
// that the hero has won in this season. The stars decide the hero's league and their place in the ranking.
//
// The public functions answer requests of the game. ArenaFights.h explains what fights do to stars and tokens.
class Arena {
 public:
  // Loads the arena, and ends the season of the last visit if it is over. `prizeSuffix` identifies the server and is
  // appended to the ids of season prizes.
  Arena(const engine::Files& files, const std::string& player, online::CharacterType hero, std::string prizeSuffix,
        engine::DateTime now);

  struct RequestInfo {  // context of a request
    const config::StuffTables& stuff;
    std::string requestId, language;
  };
  online::ArenaDto GetState(const RequestInfo& info, int level);
  online::ArenaDto ReplaceOpponents(const RequestInfo& info, int level);
  online::ArenaDto AddTokens(const RequestInfo& info, int fights, int refreshes);  // adds purchased tokens

  // The game reports the beginning and the end of each fight.
  void Begin(const RequestInfo& info, const std::string& opponentId);
  online::FightRewardDto End(const RequestInfo& info, const std::string& opponentId,
                             online::ArenaFightResultEnum result);

  online::SeasonDto GetSeason(const std::string& language) const;
  const std::vector<online::RewardDto>& Prizes() const { return record.prizes; }

 private:
  void RefillTokens(const RequestInfo& info);

  const HandledRequest* FindHandled(const std::string& request) const;  // null if it is new
  void AddHandled(HandledRequest request);

  std::optional<int> IndexOf(const std::string& opponentId) const;  // nullopt if the opponent has been replaced

  online::FightRewardDto RewardFor(const RequestInfo& info, online::ArenaFightResultEnum result);
  online::RewardDto PrizeOfFight(const RequestInfo& info) const;
  std::optional<online::LeagueEnterRewardDto> EnterLeague(const RequestInfo& info);  // nullopt if it isn't a new one

  void ChangeSeason(int64_t current);
  void AddSeasonPrizes(int64_t season);

  int OpponentSeed() const;  // for the current set
  online::ArenaDto ToDto(const RequestInfo& info) const;
  void Save() const;

  const engine::Files& files;
  const std::string name;  // of the record's file
  const online::CharacterType hero;
  const std::string prizeSuffix;
  const engine::DateTime now;
  ArenaRecord record;
};

}  // namespace server
