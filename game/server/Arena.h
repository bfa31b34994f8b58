#pragma once
#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "game/online/ArenaRecords.h"

namespace config {
struct StuffTables;
}

namespace server {

struct Tokens {
  int count = 0;
  int64_t since = 0;  // Unix milliseconds; when the wait for the next tokens began
  MEMBERS(count, since)
};

// A request that has already been handled, with its answer.
struct HandledRequest {
  std::string id;  // of the request
  std::optional<online::FightRewardDto> fight;
  MEMBERS(id, fight)
};

// The stored state of one hero's arena.
struct ArenaRecord {
  int64_t founded = 0;  // Unix milliseconds; 0 in records of earlier versions
  int level = 1;        // of the hero, as last reported by the game
  int64_t season = 0;   // of the last visit; 0 if there was none
  int stars = 0, best = 0;
  bool hasFought = false;                             // in this season
  Tokens fights, others;                              // fight tokens and refresh tokens
  int set = 0;                                        // number of the current set of opponents
  std::vector<online::ArenaFightResultEnum> results;  // against the current opponents
  int open = -1;                                      // index of the opponent in the current fight; -1 if there is none
  std::vector<HandledRequest> answered;
  std::vector<online::RewardDto> prizes;  // of past seasons
  MEMBERS(founded, level, season, stars, best, hasFought, fights, others, set, results, open, answered, prizes)
};

// One hero's arena: three opponents at a time, tokens that pay for fights, and the hero's stars in this season. A fight
// without a result is lost as soon as the player asks for anything else, unless the result arrives after all. Repeated
// requests get an answer but have no further effect.
class Arena {
 public:
  // Ends the previous season if necessary. `prizeSuffix` identifies the server and is appended to the ids of season
  // prizes.
  Arena(const engine::Files& files, const std::string& player, online::CharacterType hero, std::string prizeSuffix,
        engine::DateTime now);

  struct RequestInfo {  // context of a request
    const config::StuffTables& stuff;
    std::string requestId, language;
  };
  online::ArenaDto GetState(const RequestInfo& info, int level);  // an open fight counts as lost
  online::ArenaDto ReplaceOpponents(const RequestInfo& info, int level);
  online::ArenaDto AddTokens(const RequestInfo& info, int fights, int refreshes);  // adds purchased tokens
  void Begin(const RequestInfo& info, const std::string& opponent);
  online::FightRewardDto End(const RequestInfo& info, const std::string& opponent, online::ArenaFightResultEnum result);

  online::SeasonDto GetSeason(const std::string& language) const;
  const std::vector<online::RewardDto>& Prizes() const { return record.prizes; }

 private:
  void EndSeason();
  void RefillTokens(const RequestInfo& info);
  int IndexOf(const std::string& opponent) const;
  void StartFight(int index);
  void ReopenFight(int index);  // for a result that arrives without an open fight
  void GiveUp();                // no-op without an open fight
  void RecordResult(online::ArenaFightResultEnum result);
  bool IsNew(const std::string& request);
  int OpponentSeed() const;  // for the current set
  online::ArenaDto ToDto(const RequestInfo& info) const;
  online::RewardDto PrizeOfFight(const RequestInfo& info) const;
  void Save() const;

  const engine::Files& files;
  const std::string name;  // of the record's file
  const online::CharacterType hero;
  const std::string prizeSuffix;
  const engine::DateTime now;
  ArenaRecord record;
};

}  // namespace server
