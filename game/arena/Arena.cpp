/*
 * Keeps a local copy of the server's view of the arena and runs fights and purchases against it.
 * Reload sends the stored fight reports and requests the state and the season. The responses end
 * in HandleNews, which plans the next reload and tells the listeners. Begin and End enclose a
 * fight, during which Reload does nothing. The result comes back later through HandleFightEnd,
 * when the server has confirmed the report.
 */
#include "game/arena/Arena.h"

#include <algorithm>

#include "game/account/Rewards.h"
#include "game/config/ArenaConfig.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Task.h"

namespace arena {

using engine::DateTime;
using online::ArenaFightResultEnum;
using online::CharacterType;

// The hero is bound once here, while tokens and reports ask the saved game for its hero on each
// call. The reports must exist before fightConfirmed connects to them, which the order of the
// members in the class ensures.
Arena::Arena(online::NetworkClient& client, model::SavedGame& savedGame, account::Rewards& rewards)
    : tokens(savedGame),
      client(client),
      savedGame(savedGame),
      hero(savedGame.Hero()),
      rewards(rewards),
      reports(client, savedGame),
      levelChanged(hero.onLevelChanged.Connect([this] { Reload(); })),
      fightConfirmed(reports.onConfirmed.Connect([this](const auto& response) { HandleFightEnd(response); })) {}

bool Arena::IsEnabled() const {
  return hero.Context().tables.uniqueConstants.EnableArena;
}
int Arena::FirstLevel() const {
  return hero.Context().tables.arenaConfig.UnlockLevel;
}
bool Arena::IsOpen() const {
  return IsEnabled() && hero.Level() >= FirstLevel();
}

// The server

template <class Response>
std::function<void(const Response&)> Arena::Then(std::function<void(Arena&, const Response&)> handler) {
  // Handlers get the arena as a parameter, so they needn't capture a bare pointer that may dangle
  // when a late response comes.
  return [self = engine::Ref<Arena>(this), handler = std::move(handler)](const Response& response) {
    if (self) handler(*self, response);
  };
}

// Games started directly in a dungeon have no account on the server, and therefore no key.
bool Arena::IsServerDown() const {
  // Before the first request this is false if there is a key. Failures of the season requests
  // don't count.
  return client.key.empty() || (stateRequest && stateRequest->Failed());
}

CharacterType Arena::Type() const {
  return account::TypeOf(hero);
}

online::ArenaRequest Arena::MakeRequest() const {
  return {.characterType = Type(), .lastModified = state.LastModified, .level = hero.Level()};
}

engine::TimeSpan Arena::TimeTo(int64_t unixSeconds) const {
  const engine::TimeSpan left = DateTime::FromUnixMilliseconds(unixSeconds * 1000) - hero.Context().clock.Time();
  return std::max(engine::TimeSpan(), left);
}

// Must not run during a fight: it would send the report that Begin has stored, which still says
// that the hero has lost, before End can correct it.
void Arena::Reload() {
  if (!IsOpen() || IsFighting() || client.key.empty()) return;

  reports.Send();
  RequestState();
  RequestSeason();
  // Rules and prizes are kept until the season they describe is over, so an ordinary reload does
  // without these two requests.
  const bool areRulesCurrent = TimeTo(rules.EndUnixTimeSeconds) > engine::TimeSpan();
  if (!areRulesCurrent) RequestSeasonRules();
}

void Arena::RequestState() {
  stateRequest = client.Send(
      "pvp/get_arena", MakeRequest(),
      Then<online::ArenaResponse>([](Arena& self, const auto& response) { self.SetState(response.Arena); }));
}

void Arena::RequestSeason() {
  client.Send("pvp/get_season", online::GetRatingsRequest{Type()},
              Then<online::GetRatingsResponse>([](Arena& self, const auto& response) {
                if (response.Season) self.season = *response.Season;
                self.HandleNews();
              }));
}

void Arena::RequestSeasonRules() {
  client.Get("pvp/get_season_config?character_type=" + std::string(engine::NameOf(Type())),
             Then<online::GetLeaguesConfigResponse>([](Arena& self, const auto& response) {
               if (response.SeasonConfig) self.rules = *response.SeasonConfig;
               self.HandleNews();
             }));
  // This response is independent of the one above, so listeners may see new rules together with
  // old prizes for a while.
  client.Send("pvp/get_season_rewards", MakeRequest(),
              Then<online::SeasonRewardResponse>([](Arena& self, const auto& response) {
                self.prizes = response.SeasonRewards;
                self.HandleNews();
              }));
}

void Arena::SetState(const std::optional<online::ArenaDto>& newState) {
  if (newState) {  // nullopt if nothing has changed
    state = *newState;
    if (!state.ForSave.empty()) hero.Record().progress.arena = state.ForSave;
    hero.Context().MarkChanged();
    tokens.TakeOver(state.Tokens);
    // The new state has overwritten the local results. Without this, an opponent whose defeat
    // isn't confirmed yet could be fought again.
    reports.ApplyTo(state.Bots);
  }
  // Needed even if nothing has changed, because listeners also have to learn that a request is
  // done.
  HandleNews();
}

void Arena::HandleNews() {
  PlanNextReload();
  onChanged.RaiseSafely();
}

// The next reload is due when the season ends. It waits a second longer, because the clock of the server may be
// slightly behind.
void Arena::PlanNextReload() {
  const DateTime time = DateTime::FromUnixMilliseconds(season.EndUnixTimeSeconds * 1000) + std::chrono::seconds(1);
  // An end that has passed counts as nothing to wait for. Otherwise, Update would reload after
  // every response for as long as the server still sends the old season.
  nextReload = time > hero.Context().clock.Time() ? time : DateTime();
}

void Arena::Update() {
  tokens.Update();

  const bool hasNoNewOpponents = opponentsRequest && opponentsRequest->Failed();
  if (hasNoNewOpponents) {  // go on with the current ones
    // Reset first, so that the failure is handled once and the listeners already find the current
    // opponents available. The token is the one that RequestNewOpponents has taken.
    opponentsRequest.reset();
    tokens.Change(Token::Refresh, 1, "no_new_bots");
    onNoNewOpponents.RaiseSafely();
    Reload();
  }

  const bool isReloadDue = nextReload != DateTime() && hero.Context().clock.Time() >= nextReload;
  if (!isReloadDue) return;
  // Cleared before the reload, or each frame would send requests until a response comes. If a
  // fight is going on, Reload returns at once, but End reloads later anyway.
  nextReload = {};
  Reload();
  rewards.UpdateRewards();  // a season may have ended
}

// Granting the prizes saves the game, including the removal of the report.
void Arena::HandleFightEnd(const online::FinishFightResponse& response) {
  SetState(response.arena);
  std::vector<online::RewardDto> won;
  // A response without rewards gives an empty record, so nothing is added to the list below.
  const online::FightRewardDto reward = response.fightReward.value_or(online::FightRewardDto());
  if (reward.FightWinReward) won.push_back(*reward.FightWinReward);
  if (reward.LeagueEnterReward && reward.LeagueEnterReward->FirstEnterReward)
    won.push_back(*reward.LeagueEnterReward->FirstEnterReward);
  rewards.Give(won);
  // SetState has already raised this, but before the rewards were given.
  onChanged.RaiseSafely();
}

// Tokens

void Arena::Buy(Token kind, PaymentMethod method) {
  const bool isFight = kind == Token::Fight;
  const int count = tokens.CountFor(kind, method);
  // The crystals go first because changing the tokens forces a save, which then holds both the
  // payment and the goods.
  if (method == PaymentMethod::Crystals)
    savedGame.Account().ChangeCrystals(-tokens.Price(kind), isFight ? "arena_fight_tokens" : "arena_refresh_tokens");
  tokens.Change(kind, count, method == PaymentMethod::Crystals ? "hard" : "video_ad");
  client.Send("pvp/refill_tokens",
              online::RefillTokensRequest{.fightTokens = isFight ? count : 0,
                                          .refreshTokens = isFight ? 0 : count,
                                          .characterType = Type(),
                                          .areInSave = true},
              Then<online::ArenaResponse>([](Arena& self, const auto& response) { self.SetState(response.Arena); }));
  onChanged.RaiseSafely();
}

// Opponents

bool Arena::AreAllBeaten() const {
  // Also true for an empty list, such as before the first state has arrived.
  return std::ranges::all_of(state.Bots, [](auto& bot) { return bot.Result == online::heroWon; });
}

void Arena::RequestNewOpponents() {
  // A second press while a request is running must not cost a second token.
  if (AreOpponentsLoading()) return;
  if (tokens.Count(Token::Refresh) < 1) throw std::runtime_error("There are no refresh tokens left.");
  hero.Context().analytics.ReportEvent("refresh_enemy_list");
  tokens.Change(Token::Refresh, -1, "refresh_bots");
  reports.Send();
  opponentsRequest = client.Send("pvp/refresh_arena", MakeRequest(),
                                 Then<online::ArenaResponse>([](Arena& self, const auto& response) {
                                   // Must come before SetState, whose listeners would otherwise
                                   // still see the opponents as loading. A failed request doesn't
                                   // get here; Update handles it.
                                   self.opponentsRequest.reset();
                                   self.SetState(response.Arena);
                                 }));
}

// Fights

bool Arena::CanFight(int index) const {
  // The range is checked before the access. With three opponents, 0 to 2 are valid. Only a victory
  // rules out another fight, so an opponent who has won can be challenged again.
  return !AreOpponentsLoading() && index >= 0 && index < std::ssize(state.Bots) &&
         state.Bots[static_cast<size_t>(index)].Result != online::heroWon;
}

std::shared_ptr<const model::ArenaLocation> Arena::Begin(int index) {
  if (!CanFight(index)) throw std::runtime_error("This opponent can't be fought.");
  if (tokens.Count(Token::Fight) < 1) throw std::runtime_error("There are no fight tokens left.");
  // A copy, because a response that arrives during the fight may replace the list.
  currentOpponent = std::make_shared<online::ArenaBotDto>(state.Bots[static_cast<size_t>(index)]);
  // Older reports are sent before the new one is stored. The other way round, the new one would go
  // out as a defeat before the fight has started.
  reports.Send();
  // Must come before the token is spent: that saves the game, so the report and the payment get
  // into the same save.
  reports.Begin(currentOpponent->Id);
  hero.ReportDeed(model::Deed::FightInArena);
  tokens.Change(Token::Fight, -1, "start_arena_fight");  // also saves the game
  client.Send<online::StartFightResponse>("pvp/start_fight", online::StartFightRequest{currentOpponent->Id, Type()});
  const int level = hero.Context().tables.levels.Clamp(currentOpponent->Level);
  return std::make_shared<model::ArenaLocation>(currentOpponent, level);
}

void Arena::End(ArenaFightResultEnum result) {
  if (!IsFighting()) return;
  // Ends the fight for IsFighting, without which the Reload below would do nothing. The opponent
  // is kept for analytics.
  const auto fought = std::exchange(currentOpponent, nullptr);
  reports.End(result);
  // Shows the result at once, without waiting for the server.
  reports.ApplyTo(state.Bots);
  if (result == online::noResult) {
    // A cancelled fight costs nothing. This also saves the corrected report, so just the other
    // branch has to force a save.
    tokens.Change(Token::Fight, 1, "cancel_arena_fight");
  } else {
    savedGame.ForceSave();
    ReportFight(*fought, result);
  }
  Reload();  // also sends the report to the server
}

void Arena::ReportFight(const online::ArenaBotDto& opponent, ArenaFightResultEnum result) const {
  std::vector<std::string> skills;
  for (const online::SkillDto& skill : opponent.Skills) skills.push_back(skill.Id);
  hero.Context().analytics.ReportEvent("arena_fight_ended", {{"result", result == online::heroWon ? "won" : "lost"},
                                                             {"parameters_json", engine::ToJson(skills)},
                                                             {"enemy_level_arena", opponent.Level},
                                                             {"result_rating_visible", OwnEntry().Stars},
                                                             {"result_rating_hidden", OwnEntry().Rating}});
}

// The season

engine::TimeSpan Arena::SeasonTimeLeft() const {
  return TimeTo(season.EndUnixTimeSeconds);
}

// Both bounds are inclusive: a league from 100 to 199 contains 100 and 199, and 200 needs the next
// one. The pointer leads into the rules, so don't keep it beyond the next response that replaces
// them.
const online::LeagueDto* Arena::LeagueOf(int rating) const {
  const auto found = std::ranges::find_if(rules.Leagues, [rating](const online::LeagueDto& league) {
    return league.LowerRating <= rating && rating <= league.UpperRating;
  });
  return found == rules.Leagues.end() ? nullptr : &*found;
}

}  // namespace arena
