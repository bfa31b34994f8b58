#pragma once
#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "game/online/ArenaRecords.h"
#include "game/server/ArenaTokens.h"

namespace config {
struct StuffTables;
}

namespace server {

// A request that has already been handled. The game repeats a request if it gets no response. It then gets the same
// response again, but nothing else happens.
struct HandledRequest {
  std::string id;
  std::optional<online::FightRewardDto> fight;  // the response to the end of a fight
  MEMBERS(id, fight)
};

// The stored state of one hero's arena.
struct ArenaRecord {
  int64_t founded = 0;  // when the hero first came here, in Unix milliseconds; 0 in records of earlier versions
  int level = 1;        // of the hero, as last reported by the game
  int64_t season = 0;   // of the last visit; 0 if there was none

  // In this season
  int stars = 0;
  int mostStars = 0;
  bool hasFought = false;

  Tokens fightTokens;    // each pays for a fight
  Tokens refreshTokens;  // each pays for a new set of opponents

  int opponentSet = 0;  // number of the current set of opponents
  int openFight = -1;   // index of the opponent in the current fight; -1 without a fight
  // The result of the last fight against each opponent. Unknown if there was none. Cancelled fights don't count.
  std::vector<online::ArenaFightResultEnum> results;
  // How many stars the last defeat by each opponent has cost: 0 if the hero had none, otherwise 1. They are returned if
  // a defeat turns out to be wrong.
  std::vector<int> lostStars;

  std::vector<HandledRequest> handled;    // the last ones
  std::vector<online::RewardDto> prizes;  // of past seasons

  // The names in the file are older than those of the members. They must not change, or stored records would be lost.
  static void Members(auto& record, auto&& visit) {
    visit("founded", record.founded);
    visit("level", record.level);
    visit("season", record.season);
    visit("stars", record.stars);
    visit("best", record.mostStars);
    visit("hasFought", record.hasFought);
    visit("fights", record.fightTokens);
    visit("others", record.refreshTokens);
    visit("set", record.opponentSet);
    visit("results", record.results);
    visit("lostStars", record.lostStars);
    visit("open", record.openFight);
    visit("answered", record.handled);
    visit("prizes", record.prizes);
  }
};

// One hero's arena. It has three opponents at a time, tokens that pay for fights and for new opponents, and the stars
// that the hero has won in this season.
//
// The game sends two requests for each fight:
// - Begin takes a token. From now on, the fight is open.
// - End closes the fight. A victory adds a star, and a defeat removes one. If the game has cancelled the fight, the
//   token is returned instead.
//
// Both can get lost or arrive late. If the game is back in the arena and End hasn't arrived, the fight is given up,
// which counts as a defeat. FightState lists what happens if End arrives after that, or without Begin.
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
  void OpenFight(int opponent);
  void GiveUpOpenFight();
  void CloseFight(int opponent, online::ArenaFightResultEnum result);

  // What has become of a fight when End arrives with its result
  enum class FightState {
    Open,
    NotBegun,  // Begin got lost, so End takes the token
    GivenUp,   // the fight already counts as lost; the result replaces this defeat
    Over       // the result is ignored, because another one has been counted, or the hero is fighting somebody else
  };
  FightState StateOfFight(int opponent) const;
  bool HandleResult(int opponent, online::ArenaFightResultEnum result);  // false if the result is ignored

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
