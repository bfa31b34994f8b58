#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/arena/FightReports.h"
#include "game/arena/Tokens.h"
#include "game/online/ArenaRecords.h"
#include "game/online/NetworkClient.h"

namespace account {
class Rewards;
}
namespace model {
struct ArenaLocation;
class Hero;
class SavedGame;
}  // namespace model

namespace arena {

// The arena of the selected hero, as the game server has last described it: three opponents, and the current season.
// The tokens that pay for fights and for new opponents are in the save.
//
// A fight begins with Begin, which returns the place where it happens. End reports the result to the server. The server
// then sends the rewards, and the hero's new rank.
class Arena : public engine::Referable {
 public:
  Arena(online::NetworkClient& client, model::SavedGame& savedGame, account::Rewards& rewards);

  int FirstLevel() const;  // hero level at which the arena unlocks
  bool IsEnabled() const;  // the tables can close the arena for everybody
  bool IsOpen() const;

  // The server
  void Reload();  // requests everything again, unless the hero is in an arena fight
  void Update();  // call every frame; reloads when the season ends
  bool IsServerDown() const;
  engine::Event<> onChanged;
  engine::Event<> onNoNewOpponents;  // the server hasn't responded to RequestNewOpponents

  // Tokens
  Tokens tokens;
  void Buy(Token kind, PaymentMethod method);  // pays the crystals; videos must be watched before

  // Opponents
  const std::vector<online::ArenaBotDto>& Opponents() const { return state.Bots; }
  bool AreAllBeaten() const;
  void RequestNewOpponents();  // costs a token, which is returned if this fails
  // True while new opponents are requested. The current ones can't be fought any more.
  bool AreOpponentsLoading() const { return opponentsRequest.has_value(); }

  // Fights
  bool CanFight(int index) const;                                // false if this opponent is already beaten
  std::shared_ptr<const model::ArenaLocation> Begin(int index);  // costs a token
  bool IsFighting() const { return currentOpponent != nullptr; }
  void End(online::ArenaFightResultEnum result);  // no-op without a fight

  // The season
  const online::SeasonDto& Season() const { return season; }
  online::LeaderboardEntryDto OwnEntry() const { return season.OwnPosition.value_or(online::LeaderboardEntryDto()); }
  engine::TimeSpan SeasonTimeLeft() const;
  const online::SeasonConfigDto& Rules() const { return rules; }
  const online::LeagueDto* LeagueOf(int rating) const;  // null if the server doesn't define one
  const std::vector<online::SeasonRewardDto>& Prizes() const { return prizes; }

 private:
  online::CharacterType Type() const;
  online::ArenaRequest MakeRequest() const;
  engine::TimeSpan TimeTo(int64_t unixSeconds) const;  // zero if that has passed

  void RequestState();
  void RequestSeason();
  void RequestSeasonRules();
  void SetState(const std::optional<online::ArenaDto>& newState);
  void HandleNews();  // call this whenever the server has sent something
  void PlanNextReload();
  void HandleFightEnd(const online::FinishFightResponse& response);
  void ReportFight(const online::ArenaBotDto& opponent, online::ArenaFightResultEnum result) const;  // to analytics

  // Returns a callback for a request. It does nothing if this object has been destroyed in the meantime.
  template <class Response>
  std::function<void(const Response&)> Then(std::function<void(Arena&, const Response&)> handler);

  online::NetworkClient& client;
  model::SavedGame& savedGame;
  model::Hero& hero;
  account::Rewards& rewards;
  FightReports reports;
  engine::Connection levelChanged, fightConfirmed;

  // As last sent by the server
  online::ArenaDto state;
  online::SeasonDto season;
  online::SeasonConfigDto rules;
  std::vector<online::SeasonRewardDto> prizes;

  std::optional<engine::Operation<online::ArenaResponse>> stateRequest;      // the last one
  std::optional<engine::Operation<online::ArenaResponse>> opponentsRequest;  // for new opponents; until it is done
  engine::DateTime nextReload;                                               // zero if there is nothing to wait for
  std::shared_ptr<const online::ArenaBotDto> currentOpponent;                // null while there is no fight
};

}  // namespace arena
