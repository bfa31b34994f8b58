#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/online/ArenaRecords.h"
#include "game/online/NetworkClient.h"

namespace account {
class Rewards;
}
namespace config {
struct ArenaConfig;
struct ArenaLocation;
}  // namespace config
namespace model {
class Character;
class Data;
namespace save {
struct ArenaReport;
}
}  // namespace model

namespace arena {

enum class Token { Fight, Refresh };  // one opens a fight, the other brings other opponents
enum class Way { Video, Crystals };   // to get more of them

// The arena as the game server has told it last. How a fight has ended and which tokens were paid for is saved with an
// id, and reported until the server has confirmed it; it counts each once.
class Arena : public engine::Referable {
 public:
  Arena(online::NetworkClient& client, model::Data& data, account::Rewards& rewards);

  int FirstLevel() const;  // of the hero, from which it is open
  bool IsOpen() const;
  void Look();    // asks for everything anew, unless the hero is in a fight there
  void Update();  // each frame: does so once when a token is due, or the season over
  bool IsSilent() const { return client.Key.empty() || (looked && looked->Failed()); }  // nobody answers
  engine::Event<> OnChanged;

  const std::vector<online::ArenaBotDto>& Opponents() const { return arena.Bots; }
  bool AreAllBeaten() const;
  bool AreOthersComing() const { return others.has_value(); }  // nobody here now can be fought any more
  int Tokens(Token kind) const;
  int MostTokens(Token kind) const;  // that come by themselves
  int TokensFor(Token kind, Way way) const;
  int Price(Token kind) const;                    // in crystals
  engine::TimeSpan TimeToMore(Token kind) const;  // none while there are enough

  const online::SeasonDto& Season() const { return season; }
  online::LeaderboardEntryDto Own() const { return season.OwnPosition.value_or(online::LeaderboardEntryDto()); }
  engine::TimeSpan TimeOfSeason() const;  // that is left
  const online::SeasonConfigDto& Rules() const { return rules; }
  const online::LeagueDto* LeagueOf(int rating) const;  // none if the server knows none for it
  const std::vector<online::SeasonRewardDto>& Prizes() const { return prizes; }

  bool CanFight(int opponent) const;                                 // whether he still stands
  std::shared_ptr<const config::ArenaLocation> Begin(int opponent);  // for a token
  void End(online::ArenaFightResultEnum result);                     // nothing if there was no fight
  void TakeOthers();                                                 // for a token
  void Buy(Token kind, Way way);                                     // takes the crystals; a video was watched before

 private:
  const config::ArenaConfig& Config() const;
  online::CharacterType Type() const;
  engine::TimeSpan TimeTo(int64_t unixMilliseconds) const;
  std::vector<model::save::ArenaReport>& Reports() const;
  void Send(const model::save::ArenaReport& report);
  bool Forget(const std::string& report);
  void TakePrizes(const online::FinishFightResponse& answer);
  void Take(const online::ArenaResponse& answer);
  void Changed();
  void Report(Token kind, int amount, const char* reason) const;
  template <class Answer>
  std::function<void(const Answer&)> Then(std::function<void(Arena&, const Answer&)> take);

  online::NetworkClient& client;
  model::Data& data;
  model::Character& hero;
  account::Rewards& rewards;
  engine::Connection growth;

  std::optional<engine::Operation<online::ArenaResponse>> looked, others;
  online::ArenaDto arena;
  online::SeasonDto season;
  online::SeasonConfigDto rules;
  std::vector<online::SeasonRewardDto> prizes;
  std::shared_ptr<const online::ArenaBotDto> opponent;  // whom he fights now
  engine::DateTime due;                                 // when something comes by itself; zero: nothing does
};

}  // namespace arena
