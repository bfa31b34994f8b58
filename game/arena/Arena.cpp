#include "game/arena/Arena.h"

#include <algorithm>

#include "engine/data/UniqueId.h"
#include "game/account/Rewards.h"
#include "game/config/ArenaConfig.h"
#include "game/config/Locations.h"
#include "game/config/Tables.h"
#include "game/foundation/Numbers.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/model/modes/ArenaTokens.h"
#include "game/model/save/Save.h"

namespace arena {

using engine::DateTime;
using online::ArenaFightResultEnum;
using online::CharacterType;

Arena::Arena(online::NetworkClient& client, model::SavedGame& savedGame, account::Rewards& rewards)
    : client(client),
      savedGame(savedGame),
      hero(savedGame.Hero()),
      rewards(rewards),
      levelChanged(hero.onLevelChanged.Connect([this] { Reload(); })) {}

// Updates from the server

template <class Response>
std::function<void(const Response&)> Arena::Then(std::function<void(Arena&, const Response&)> handler) {
  return [self = engine::Ref<Arena>(this), handler = std::move(handler)](const Response& response) {
    if (self) handler(*self, response);
  };
}

// Games started directly in a dungeon have no account on the server, and therefore no key.
bool Arena::IsServerDown() const {
  return client.key.empty() || (stateRequest && stateRequest->Failed());
}

void Arena::Reload() {
  if (!IsOpen() || IsFighting() || client.key.empty()) return;

  SendReports();
  RequestState();
  RequestSeason();
  const bool areRulesCurrent = TimeTo(rules.EndUnixTimeSeconds * 1000) > engine::TimeSpan();
  if (!areRulesCurrent) RequestSeasonRules();
}

void Arena::RequestState() {
  const auto request = client.Send("pvp/get_arena", online::ArenaRequest{Type(), state.LastModified, hero.Level()},
                                   Then<online::ArenaResponse>(&Arena::SetState));
  // IsServerDown needs one of these requests. If the server doesn't respond, there may be several, and the oldest is
  // the first to fail. So a newer one must not replace it.
  const bool isOlderPending = stateRequest && !stateRequest->Done();
  if (!isOlderPending) stateRequest = request;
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
  client.Send("pvp/get_season_rewards", online::ArenaRequest{.characterType = Type(), .level = hero.Level()},
              Then<online::SeasonRewardResponse>([](Arena& self, const auto& response) {
                self.prizes = response.SeasonRewards;
                self.HandleNews();
              }));
}

void Arena::SetState(const online::ArenaResponse& response) {
  if (response.Arena) {  // nullopt if nothing has changed
    state = *response.Arena;
    TakeOverTokens();
    ApplyUnconfirmedResults();
  }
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
  nextReload = time > hero.Context().clock.Time() ? time : DateTime();
}

void Arena::Update() {
  for (const Token kind : {Token::Fight, Token::Refresh}) {
    // Then the wait for the next token begins again. Otherwise, it would last until the clock shows the old time again.
    const bool wasClockSetBack = StoredTokens(kind).since > Now();
    if (wasClockSetBack) StoreTokens(kind, CurrentTokens(kind));
  }

  const bool hasNoNewOpponents = opponentsRequest && opponentsRequest->Failed();
  if (hasNoNewOpponents) {  // go on with the current ones
    opponentsRequest.reset();
    ChangeTokens(Token::Refresh, 1, "no_new_bots");
    onNoNewOpponents.RaiseSafely();
    Reload();
  }

  const bool isReloadDue = nextReload != DateTime() && hero.Context().clock.Time() >= nextReload;
  if (!isReloadDue) return;
  nextReload = {};
  Reload();
  rewards.UpdateRewards();  // a season may have ended
}

// Tokens

model::save::ArenaTokens& Arena::StoredTokens(Token kind) const {
  model::save::Progress& saved = hero.Record().progress;
  return kind == Token::Fight ? saved.fightTokens : saved.refreshTokens;
}

void Arena::StoreTokens(Token kind, const model::save::ArenaTokens& tokens) {
  StoredTokens(kind) = tokens;
  hero.Context().MarkChanged();
}

model::FreeTokens Arena::FreeTokens(Token kind) const {
  return kind == Token::Fight ? model::FreeFightTokens(Config()) : model::FreeRefreshTokens(Config());
}

model::save::ArenaTokens Arena::CurrentTokens(Token kind) const {
  return Refilled(StoredTokens(kind), FreeTokens(kind), Now());
}

// Saves the game immediately. Otherwise, players could get a token back by killing the game.
void Arena::ChangeTokens(Token kind, int amount, const char* reason) {
  model::save::ArenaTokens tokens = CurrentTokens(kind);
  tokens.count = foundation::Sum(tokens.count, amount);
  StoreTokens(kind, tokens);
  savedGame.ForceSave();
  hero.Context().analytics.ReportEvent(
      amount < 0 ? "arena_expense" : "arena_income",
      {{"resource_type", kind == Token::Fight ? "ArenaFightToken" : "ArenaRefreshToken"},
       {"amount", std::abs(amount)},
       {"transaction_type", reason}});
}

// Saves of earlier versions have no tokens. Only the server knows how many there are, and some may have been bought.
void Arena::TakeOverTokens() {
  const auto takeOver = [this](Token kind, int count) {
    const bool areInSave = StoredTokens(kind).since != 0;
    if (!areInSave) StoreTokens(kind, {.count = count, .since = Now()});
  };
  takeOver(Token::Fight, state.Tokens.FightTokens);
  takeOver(Token::Refresh, state.Tokens.RefreshTokens);
}

// Reports to the server

std::vector<model::save::ArenaReport>& Arena::UnconfirmedReports() const {
  return savedGame.Account().Record().arenaReports;
}

// Only the server of the fight knows the opponent. Reports of another hero wait until the player selects them again,
// because the selected hero gets the gold of a victory.
bool Arena::IsFromHere(const model::save::ArenaReport& report) const {
  return report.server == client.server->Address() && report.hero == static_cast<int>(Type());
}

void Arena::SendReports() {
  for (const model::save::ArenaReport& report : UnconfirmedReports())
    if (IsFromHere(report)) SendReport(report);
}

// Until the server has received the result of a fight, it doesn't know it, or counts the fight as lost.
void Arena::ApplyUnconfirmedResults() {
  for (const model::save::ArenaReport& report : UnconfirmedReports()) {
    const auto opponent = std::ranges::find(state.Bots, report.opponent, &online::ArenaBotDto::Id);
    if (IsFromHere(report) && opponent != state.Bots.end())
      opponent->Result = static_cast<ArenaFightResultEnum>(report.result);
  }
}

void Arena::SendReport(const model::save::ArenaReport& report) {
  const std::string& id = report.id;
  client.Send("pvp/finish_fight",
              online::FinishFightRequest{report.opponent, static_cast<CharacterType>(report.hero),
                                         static_cast<ArenaFightResultEnum>(report.result)},
              Then<online::FinishFightResponse>([id](Arena& self, const auto& response) {
                if (self.RemoveReport(id)) self.GrantPrizes(response);
              }),
              id);
}

// Returns false if the server had already confirmed it. A report can be sent several times before there is a response.
bool Arena::RemoveReport(const std::string& id) {
  const bool wasUnconfirmed = std::erase_if(UnconfirmedReports(), [&](const auto& each) { return each.id == id; }) > 0;
  if (wasUnconfirmed) hero.Context().MarkChanged();
  return wasUnconfirmed;
}

// Granting the prizes saves the game, including the removal of the report.
void Arena::GrantPrizes(const online::FinishFightResponse& response) {
  std::vector<online::RewardDto> won;
  const online::FightRewardDto reward = response.fightReward.value_or(online::FightRewardDto());
  if (reward.FightWinReward) won.push_back(*reward.FightWinReward);
  if (reward.LeagueEnterReward && reward.LeagueEnterReward->FirstEnterReward)
    won.push_back(*reward.LeagueEnterReward->FirstEnterReward);
  rewards.Give(won);
  onChanged.RaiseSafely();
}

// Queries

const config::ArenaConfig& Arena::Config() const {
  return hero.Context().tables.arenaConfig;
}
CharacterType Arena::Type() const {
  return account::TypeOf(hero);
}
int Arena::FirstLevel() const {
  return Config().UnlockLevel;
}
bool Arena::IsEnabled() const {
  return hero.Context().tables.uniqueConstants.EnableArena;
}
bool Arena::IsOpen() const {
  return IsEnabled() && hero.Level() >= FirstLevel();
}

int64_t Arena::Now() const {
  return hero.Context().clock.Time().UnixMilliseconds();
}
engine::TimeSpan Arena::TimeTo(int64_t unixMilliseconds) const {
  return std::max(engine::TimeSpan(), DateTime::FromUnixMilliseconds(unixMilliseconds) - hero.Context().clock.Time());
}
engine::TimeSpan Arena::TimeToNextToken(Token kind) const {
  return TimeTo(NextRefill(CurrentTokens(kind), FreeTokens(kind)));
}
engine::TimeSpan Arena::SeasonTimeLeft() const {
  return TimeTo(season.EndUnixTimeSeconds * 1000);
}

int Arena::Tokens(Token kind) const {
  return CurrentTokens(kind).count;
}
int Arena::MaxTokens(Token kind) const {
  return FreeTokens(kind).max;
}
int Arena::Price(Token kind) const {
  return kind == Token::Fight ? Config().FightTokenPrice : Config().RefreshTokenPrice;
}
int Arena::TokensFor(Token kind, PaymentMethod method) const {
  const config::ArenaConfig& config = Config();
  if (method == PaymentMethod::Video)
    return kind == Token::Fight ? config.FightTokenPerRefillWithAd : config.RefreshTokenPerRefillWithAd;
  return kind == Token::Fight ? config.FightTokenPerRefillWithHard : config.RefreshTokenPerRefillWithHard;
}

const online::LeagueDto* Arena::LeagueOf(int rating) const {
  const auto found = std::ranges::find_if(rules.Leagues, [rating](const online::LeagueDto& league) {
    return league.LowerRating <= rating && rating <= league.UpperRating;
  });
  return found == rules.Leagues.end() ? nullptr : &*found;
}

bool Arena::AreAllBeaten() const {
  return std::ranges::all_of(state.Bots, [](auto& bot) { return bot.Result == ArenaFightResultEnum::BotLoss; });
}

bool Arena::CanFight(int index) const {
  return !AreOpponentsLoading() && index >= 0 && index < std::ssize(state.Bots) &&
         state.Bots[static_cast<size_t>(index)].Result != ArenaFightResultEnum::BotLoss;
}

// Actions

std::shared_ptr<const model::ArenaLocation> Arena::Begin(int index) {
  if (!CanFight(index)) throw std::runtime_error("This opponent can't be fought.");
  if (Tokens(Token::Fight) < 1) throw std::runtime_error("There are no fight tokens left.");
  currentOpponent = std::make_shared<online::ArenaBotDto>(state.Bots[static_cast<size_t>(index)]);
  ChangeTokens(Token::Fight, -1, "start_arena_fight");
  SendReports();
  client.Send<online::StartFightResponse>("pvp/start_fight", online::StartFightRequest{currentOpponent->Id, Type()});
  const int level = hero.Context().tables.levels.Clamp(currentOpponent->Level);
  return std::make_shared<model::ArenaLocation>(currentOpponent, level);
}

void Arena::End(ArenaFightResultEnum result) {
  if (!IsFighting()) return;
  const auto fought = std::exchange(currentOpponent, nullptr);
  UnconfirmedReports().push_back({.id = engine::UniqueId(),
                                  .hero = static_cast<int>(Type()),
                                  .opponent = fought->Id,
                                  .result = static_cast<int>(result),
                                  .server = client.server->Address()});
  ApplyUnconfirmedResults();
  const bool wasCancelled = result == ArenaFightResultEnum::Unknown;
  if (wasCancelled) ChangeTokens(Token::Fight, 1, "cancel_arena_fight");
  savedGame.ForceSave();

  const bool isWon = result == ArenaFightResultEnum::BotLoss;
  std::vector<std::string> skills;
  for (const online::SkillDto& skill : fought->Skills) skills.push_back(skill.Id);
  if (!wasCancelled)
    hero.Context().analytics.ReportEvent("arena_fight_ended", {{"result", isWon ? "won" : "lost"},
                                                               {"parameters_json", engine::ToJson(skills)},
                                                               {"enemy_level_arena", fought->Level},
                                                               {"result_rating_visible", OwnEntry().Stars},
                                                               {"result_rating_hidden", OwnEntry().Rating}});
  Reload();  // also sends the report
}

void Arena::RequestNewOpponents() {
  if (AreOpponentsLoading()) return;
  if (Tokens(Token::Refresh) < 1) throw std::runtime_error("There are no refresh tokens left.");
  hero.Context().analytics.ReportEvent("refresh_enemy_list");
  ChangeTokens(Token::Refresh, -1, "refresh_bots");
  SendReports();
  opponentsRequest = client.Send("pvp/refresh_arena", online::ArenaRequest{Type(), state.LastModified, hero.Level()},
                                 Then<online::ArenaResponse>([](Arena& self, const auto& response) {
                                   self.opponentsRequest.reset();
                                   self.SetState(response);
                                 }));
}

void Arena::Buy(Token kind, PaymentMethod method) {
  const bool isFight = kind == Token::Fight;
  const int count = TokensFor(kind, method);
  if (method == PaymentMethod::Crystals)
    savedGame.Account().ChangeCrystals(-Price(kind), isFight ? "arena_fight_tokens" : "arena_refresh_tokens");
  ChangeTokens(kind, count, method == PaymentMethod::Crystals ? "hard" : "video_ad");
  client.Send("pvp/refill_tokens",
              online::RefillTokensRequest{.fightTokens = isFight ? count : 0,
                                          .refreshTokens = isFight ? 0 : count,
                                          .characterType = Type(),
                                          .areInSave = true},
              Then<online::ArenaResponse>(&Arena::SetState));
  onChanged.RaiseSafely();
}

}  // namespace arena
