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
}
namespace model {
struct ArenaLocation;
class Hero;
class SavedGame;
namespace save {
struct ArenaReport;
}
}  // namespace model

namespace arena {

enum class Token { Fight, Refresh };           // a fight token pays for a fight, a refresh token for new opponents
enum class PaymentMethod { Video, Crystals };  // how to get more tokens

// The arena of the selected hero. The game server has its state: opponents, tokens and the season. This class has a
// copy of it, and requests a new one whenever something is due to change.
//
// Results of fights must reach the server, even if it can't be reached right now:
// 1. End adds a report to the save, and saves the game.
// 2. Reload sends the report, again and again until there is a response.
// 3. The response confirms the report, which is then removed from the save.
// Each report has an id, and the server counts each id only once.
//
// Purchased tokens are counted in the save. Reload sends their number, and the server corrects its own.
class Arena : public engine::Referable {
 public:
  Arena(online::NetworkClient& client, model::SavedGame& savedGame, account::Rewards& rewards);

  int FirstLevel() const;  // hero level at which the arena unlocks
  bool IsEnabled() const;  // the tables can close the arena for everybody
  bool IsOpen() const;
  void Reload();  // requests everything again, unless the hero is in an arena fight
  void Update();  // call every frame; reloads when a token is due or the season ends
  bool IsServerDown() const;
  engine::Event<> onChanged;
  engine::Event<> onNoNewOpponents;  // the server hasn't responded to RequestNewOpponents

  const std::vector<online::ArenaBotDto>& Opponents() const { return state.Bots; }
  bool AreAllBeaten() const;
  // True while new opponents are requested. The current ones can't be fought any more.
  bool AreOpponentsLoading() const { return opponentsRequest.has_value(); }
  int Tokens(Token kind) const;
  int MaxTokens(Token kind) const;                        // tokens that refill over time stop at this number
  int TokensFor(Token kind, PaymentMethod method) const;  // how many one payment buys
  int Price(Token kind) const;                            // in crystals
  engine::TimeSpan TimeToNextToken(Token kind) const;     // zero while there are enough

  const online::SeasonDto& Season() const { return season; }
  online::LeaderboardEntryDto OwnEntry() const { return season.OwnPosition.value_or(online::LeaderboardEntryDto()); }
  engine::TimeSpan SeasonTimeLeft() const;
  const online::SeasonConfigDto& Rules() const { return rules; }
  const online::LeagueDto* LeagueOf(int rating) const;  // null if the server doesn't define one
  const std::vector<online::SeasonRewardDto>& Prizes() const { return prizes; }

  bool CanFight(int index) const;                                // false if this opponent is already beaten
  std::shared_ptr<const model::ArenaLocation> Begin(int index);  // costs a token
  void End(online::ArenaFightResultEnum result);                 // no-op without a fight
  void RequestNewOpponents();                                    // costs a token, once the server responds
  void Buy(Token kind, PaymentMethod method);                    // pays the crystals; videos must be watched before

 private:
  const config::ArenaConfig& Config() const;
  online::CharacterType Type() const;
  engine::TimeSpan TimeTo(int64_t unixMilliseconds) const;
  bool IsFighting() const { return currentOpponent != nullptr; }

  // Requests to the server
  void RequestState();
  void RequestSeason();
  void RequestSeasonRules();
  void SetState(const online::ArenaResponse& response);
  void HandleNews();  // call this whenever the server has sent something
  void PlanNextReload();

  // Reports to the server
  std::vector<model::save::ArenaReport>& UnconfirmedReports() const;
  void SendReport(const model::save::ArenaReport& report);
  bool RemoveReport(const std::string& id);
  void GrantPrizes(const online::FinishFightResponse& response);

  void TrackTokens(Token kind, int amount, const char* reason) const;  // for analytics

  // Returns a callback for a request. It does nothing if this object has been destroyed in the meantime.
  template <class Response>
  std::function<void(const Response&)> Then(std::function<void(Arena&, const Response&)> handler);

  online::NetworkClient& client;
  model::SavedGame& savedGame;
  model::Hero& hero;
  account::Rewards& rewards;
  engine::Connection levelChanged;

  // As last sent by the server
  online::ArenaDto state;
  online::SeasonDto season;
  online::SeasonConfigDto rules;
  std::vector<online::SeasonRewardDto> prizes;

  std::optional<engine::Operation<online::ArenaResponse>> stateRequest;      // shows whether the server responds
  std::optional<engine::Operation<online::ArenaResponse>> opponentsRequest;  // for new opponents; until it is done
  engine::DateTime nextReload;                                               // zero if there is nothing to wait for
  std::shared_ptr<const online::ArenaBotDto> currentOpponent;                // null while there is no fight
};

}  // namespace arena
