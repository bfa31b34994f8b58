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
struct FreeTokens;
class Hero;
class SavedGame;
namespace save {
struct ArenaReport;
struct ArenaTokens;
}  // namespace save
}  // namespace model

namespace arena {

enum class Token { Fight, Refresh };           // a fight token pays for a fight, a refresh token for new opponents
enum class PaymentMethod { Video, Crystals };  // how to get more tokens

// The arena of the selected hero. The game server has the opponents and the season. This class has a copy of them. The
// hero's tokens are in the save, so that purchases and their price always stay together.
//
// Results of fights must reach the server, even if it can't be reached right now:
// 1. End adds a report to the save, and saves the game.
// 2. Reload sends the report, again and again until there is a response. So do other requests that change the arena.
// 3. The response confirms the report, which is then removed from the save.
// Each report has an id, and the server counts each id only once.
class Arena : public engine::Referable {
 public:
  Arena(online::NetworkClient& client, model::SavedGame& savedGame, account::Rewards& rewards);

  int FirstLevel() const;  // hero level at which the arena unlocks
  bool IsEnabled() const;  // the tables can close the arena for everybody
  bool IsOpen() const;
  void Reload();  // requests everything again, unless the hero is in an arena fight
  void Update();  // call every frame; reloads when the season ends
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
  void RequestNewOpponents();                                    // costs a token, which is returned if this fails
  void Buy(Token kind, PaymentMethod method);                    // pays the crystals; videos must be watched before

 private:
  const config::ArenaConfig& Config() const;
  online::CharacterType Type() const;
  int64_t Now() const;  // Unix milliseconds
  engine::TimeSpan TimeTo(int64_t unixMilliseconds) const;
  bool IsFighting() const { return currentOpponent != nullptr; }

  // Requests to the server
  void RequestState();
  void RequestSeason();
  void RequestSeasonRules();
  void SetState(const online::ArenaResponse& response);
  void HandleNews();  // call this whenever the server has sent something
  void PlanNextReload();

  // Tokens
  model::save::ArenaTokens& StoredTokens(Token kind) const;
  void StoreTokens(Token kind, const model::save::ArenaTokens& tokens);
  model::FreeTokens FreeTokens(Token kind) const;
  model::save::ArenaTokens CurrentTokens(Token kind) const;       // with the free ones that have arrived since then
  void ChangeTokens(Token kind, int amount, const char* reason);  // the reason is for analytics
  void TakeOverTokens();

  // Reports to the server
  std::vector<model::save::ArenaReport>& UnconfirmedReports() const;
  bool IsFromHere(const model::save::ArenaReport& report) const;  // about a fight of this hero on this server
  void SendReports();  // call this before any other request that changes the arena
  void SendReport(const model::save::ArenaReport& report);
  void ApplyUnconfirmedResults();
  bool RemoveReport(const std::string& id);
  void GrantPrizes(const online::FinishFightResponse& response);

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
