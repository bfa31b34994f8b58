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
  int64_t since = 0;  // Unix milliseconds; the wait for more began then
  MEMBERS(count, since)
};

// What was done already, and how it was answered.
struct Answered {
  std::string id;  // of the request
  std::optional<online::FightRewardDto> fight;
  MEMBERS(id, fight)
};

// What is kept of one hero's arena.
struct ArenaRecord {
  int level = 1;       // of the hero, as he said last
  int64_t season = 0;  // in which he was here last; 0: never
  int stars = 0, best = 0;
  bool hasFought = false;  // in this season
  Tokens fights, others;
  int set = 0;                                        // of opponents
  std::vector<online::ArenaFightResultEnum> results;  // against each of them
  int open = -1;                                      // whom he fights now
  std::vector<Answered> answered;
  std::vector<online::RewardDto> prizes;  // of seasons that are over
  MEMBERS(level, season, stars, best, hasFought, fights, others, set, results, open, answered, prizes)
};

// The arena of one hero: three opponents at a time, tokens that open fights, and his stars in the season. A fight
// without an end is lost as soon as he asks for anything else, unless the end comes after all. What comes a second time
// is answered, not done again.
class Arena {
 public:
  // The ids of a season's prizes end in the server's mark.
  Arena(const engine::Files& files, const std::string& player, online::CharacterType hero, std::string mark,
        engine::DateTime now);

  struct Guest {  // who asks
    const config::StuffTables& stuff;
    std::string request, language;
  };
  online::ArenaDto Look(const Guest& guest, int level);
  online::ArenaDto TakeOthers(const Guest& guest, int level);
  online::ArenaDto TakeTokens(const Guest& guest, int fights, int others);  // that were paid for
  void Begin(const Guest& guest, const std::string& opponent);
  online::FightRewardDto End(const Guest& guest, const std::string& opponent, online::ArenaFightResultEnum result);

  online::SeasonDto TellRanks(const std::string& language) const;
  const std::vector<online::RewardDto>& Prizes() const { return record.prizes; }

 private:
  void EndSeason();
  void WaitForTokens(const Guest& guest);
  int PlaceOf(const std::string& opponent) const;
  void Open(int place);
  void OpenAgain(int place);
  void GiveUp();
  void Count(online::ArenaFightResultEnum result);
  bool IsNew(const std::string& request);
  online::ArenaDto Tell(const Guest& guest) const;
  online::RewardDto PrizeOfFight(const Guest& guest) const;
  void Keep() const;

  const engine::Files& files;
  const std::string name;  // of its file
  const online::CharacterType hero;
  const std::string mark;
  const engine::DateTime now;
  ArenaRecord record;
};

}  // namespace server
