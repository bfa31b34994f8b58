#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/model/save/Save.h"
#include "game/online/ArenaRecords.h"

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
  int64_t season = 0;   // of the last visit; see SeasonOf
  int64_t interruptedSeason = 0;  // the hero was in this season when the clock was set back; otherwise 0

  // In this season
  int stars = 0;
  int mostStars = 0;
  bool hasFought = false;

  // The game has its own count in the save. This one is for earlier versions of the game, and for saves that they have
  // written.
  model::save::ArenaTokens fightTokens, refreshTokens;

  int opponentSet = 0;  // number of the current set of opponents

  // Fights; see ArenaFights.h
  static constexpr int noFight = -1;
  int openFight = noFight;  // index of the opponent in the current fight
  // The result of the last fight against each opponent. Unknown if there was none, or if it was cancelled.
  std::vector<online::ArenaFightResultEnum> results;

  std::vector<HandledRequest> handled;    // the last ones
  std::vector<online::RewardDto> prizes;  // of past seasons

  // The names in the file are older than those of the members. They must not change, or stored records would be lost.
  KEYED_MEMBERS(("founded", founded), ("level", level), ("season", season), ("interrupted", interruptedSeason),
                ("stars", stars), ("best", mostStars), ("hasFought", hasFought), ("fights", fightTokens),
                ("others", refreshTokens), ("set", opponentSet), ("results", results), ("open", openFight),
                ("answered", handled), ("prizes", prizes))
};

}  // namespace server
