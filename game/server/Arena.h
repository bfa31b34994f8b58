#pragma once
#include "engine/core/DateTime.h"
#include "engine/data/Files.h"
#include "game/server/ArenaFiles.h"

namespace config {
struct Tables;
}

namespace server {

// One hero's arena. The hero can fight three opponents for stars and rewards. Fights cost a token, and so does a new
// set of opponents.
//
// The game has the tokens in its save, and decides whether there are enough. The server only counts them for earlier
// versions of the game, which rely on its number.
//
// Each function handles one kind of request. If the game gets no response, it repeats the request under the same id. It
// then gets the same response, but nothing else happens.
class Arena {
 public:
  // Loads the arena from this file; see ArenaFiles.h. If its season is over, the hero gets the prizes of that season,
  // and a new one begins.
  Arena(const engine::Files& files, const std::string& fileName, online::CharacterType hero, engine::DateTime now);

  struct RequestInfo {
    const config::Tables& tables;  // the data tables
    std::string requestId, language;
  };
  online::ArenaDto GetState(const RequestInfo& info, int heroLevel);
  online::ArenaDto ReplaceOpponents(const RequestInfo& info, int heroLevel);
  online::ArenaDto AddTokens(const RequestInfo& info, int fights, int refreshes);  // adds purchased tokens

  // The game reports the beginning and the end of each fight.
  void Begin(const RequestInfo& info, const std::string& opponentId);
  online::FightRewardDto End(const RequestInfo& info, const std::string& opponentId,
                             online::ArenaFightResultEnum result);
  online::ArenaDto ToDto(const RequestInfo& info) const;  // the state after the last request

  online::SeasonDto GetSeason(const std::string& language) const;
  const std::vector<online::RewardDto>& Prizes() const { return record.prizes; }  // of past seasons

 private:
  void RefillTokens(const RequestInfo& info);                        // call this before tokens are changed or sent
  const HandledRequest* FindHandled(const RequestInfo& info) const;  // null if the request is new
  void AddHandled(HandledRequest request);
  void Save() const;

  const engine::Files& files;
  const std::string fileName;  // without its extension
  const online::CharacterType hero;
  const engine::DateTime now;
  ArenaRecord record;
};

}  // namespace server
