#include "game/arena/Arena.h"

#include <algorithm>

#include "engine/data/UniqueId.h"
#include "game/account/Rewards.h"
#include "game/config/Locations.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"

namespace arena {

using engine::DateTime;
using online::ArenaFightResultEnum;
using online::CharacterType;

Arena::Arena(online::NetworkClient& client, model::Data& data, account::Rewards& rewards)
    : client(client),
      data(data),
      hero(data.Hero()),
      rewards(rewards),
      levelChanged(hero.OnLevelChanged.Connect([this] { Reload(); })) {}

// Updates from the server

template <class Response>
std::function<void(const Response&)> Arena::Then(std::function<void(Arena&, const Response&)> handler) {
  return [self = engine::Ref<Arena>(this), handler = std::move(handler)](const Response& response) {
    if (self) handler(*self, response);
  };
}

// Games started directly in a dungeon have no account on the server, and therefore no key.
void Arena::Reload() {
  if (!IsOpen() || opponent || client.Key.empty()) return;
  const std::string address = client.Server->Address();
  for (const model::save::ArenaReport& report : Reports())
    if (report.Server.value_or(address) == address) Send(report);  // other servers don't know the opponent
  const auto request = client.Send("pvp/get_arena", online::ArenaRequest{Type(), arena.LastModified, hero.Level()},
                                   Then<online::ArenaResponse>(&Arena::Apply));
  if (!arenaRequest || arenaRequest->Done())
    arenaRequest = request;  // the oldest pending request shows whether the server answers
  client.Send("pvp/get_season", online::GetRatingsRequest{Type()},
              Then<online::GetRatingsResponse>([](Arena& self, const auto& response) {
                if (response.Season) self.season = *response.Season;
                self.NotifyChanged();
              }));
  const bool areRulesCurrent = TimeTo(rules.EndUnixTimeSeconds * 1000) > engine::TimeSpan();
  if (areRulesCurrent) return;
  client.Get("pvp/get_season_config?character_type=" + std::string(engine::NameOf(Type())),
             Then<online::GetLeaguesConfigResponse>([](Arena& self, const auto& response) {
               if (response.SeasonConfig) self.rules = *response.SeasonConfig;
               self.NotifyChanged();
             }));
  client.Send("pvp/get_season_rewards", online::ArenaRequest{.characterType = Type(), .level = hero.Level()},
              Then<online::SeasonRewardResponse>([](Arena& self, const auto& response) {
                self.prizes = response.SeasonRewards;
                self.NotifyChanged();
              }));
}

void Arena::Apply(const online::ArenaResponse& response) {
  if (response.Arena) arena = *response.Arena;  // nullopt if nothing has changed
  NotifyChanged();
}

void Arena::NotifyChanged() {
  const DateTime now = hero.Context().clock.Time();
  nextReload = {};
  for (const int64_t milliseconds :
       {arena.Tokens.RefillFightTokensTime, arena.Tokens.RefillRefreshTokensTime, season.EndUnixTimeSeconds * 1000}) {
    const DateTime time = DateTime::FromUnixMilliseconds(milliseconds);
    if (time > now && (nextReload == DateTime() || time < nextReload)) nextReload = time;
  }
  OnChanged.RaiseSafely();
}

void Arena::Update() {
  if (opponentsRequest && opponentsRequest->Failed()) {
    opponentsRequest.reset();
    Reload();
  }
  if (nextReload == DateTime() || hero.Context().clock.Time() < nextReload) return;
  nextReload = {};
  Reload();
  rewards.UpdateRewards();  // a season may have ended
}

// Reports to the server

std::vector<model::save::ArenaReport>& Arena::Reports() const {
  return data.Player().Record().ArenaReports;
}

void Arena::Send(const model::save::ArenaReport& report) {
  const std::string& id = report.ID;
  const auto type = static_cast<CharacterType>(report.Hero);
  if (report.Opponent.empty()) {
    client.Send("pvp/refill_tokens", online::RefillTokensRequest{report.FightTokens, report.RefreshTokens, type},
                Then<online::ArenaResponse>([id](Arena& self, const auto& response) {
                  if (self.RemoveReport(id)) self.Apply(response);
                }),
                id);
    return;
  }
  client.Send("pvp/finish_fight",
              online::FinishFightRequest{report.Opponent, type, static_cast<ArenaFightResultEnum>(report.Result)},
              Then<online::FinishFightResponse>([id](Arena& self, const auto& response) {
                if (self.RemoveReport(id)) self.GrantPrizes(response);
              }),
              id);
}

// Returns false if the server had already confirmed it.
bool Arena::RemoveReport(const std::string& report) {
  const bool wasPending = std::erase_if(Reports(), [&](const auto& pending) { return pending.ID == report; }) > 0;
  if (wasPending) hero.Context().MarkChanged();
  return wasPending;
}

// Granting the prizes saves the game, including the removal of the report.
void Arena::GrantPrizes(const online::FinishFightResponse& response) {
  std::vector<online::RewardDto> won;
  const online::FightRewardDto reward = response.fightReward.value_or(online::FightRewardDto());
  if (reward.FightWinReward) won.push_back(*reward.FightWinReward);
  if (reward.LeagueEnterReward && reward.LeagueEnterReward->FirstEnterReward)
    won.push_back(*reward.LeagueEnterReward->FirstEnterReward);
  rewards.Give(won);
  OnChanged.RaiseSafely();
}

// Queries

const config::ArenaConfig& Arena::Config() const {
  return hero.Context().stuff.ArenaConfig;
}
CharacterType Arena::Type() const {
  return account::TypeOf(hero);
}
int Arena::FirstLevel() const {
  return Config().UnlockLevel;
}
bool Arena::IsOpen() const {
  return hero.Context().stuff.UniqueConstants.EnableArena && hero.Level() >= FirstLevel();
}

engine::TimeSpan Arena::TimeTo(int64_t unixMilliseconds) const {
  return std::max(engine::TimeSpan(), DateTime::FromUnixMilliseconds(unixMilliseconds) - hero.Context().clock.Time());
}
engine::TimeSpan Arena::TimeToNextToken(Token kind) const {
  const bool isFight = kind == Token::Fight;
  return TimeTo(isFight ? arena.Tokens.RefillFightTokensTime : arena.Tokens.RefillRefreshTokensTime);
}
engine::TimeSpan Arena::SeasonTimeLeft() const {
  return TimeTo(season.EndUnixTimeSeconds * 1000);
}

int Arena::Tokens(Token kind) const {
  return kind == Token::Fight ? arena.Tokens.FightTokens : arena.Tokens.RefreshTokens;
}
int Arena::MaxTokens(Token kind) const {
  return kind == Token::Fight ? Config().MaxFightTokens : Config().MaxRefreshTokens;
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
  return std::ranges::all_of(arena.Bots, [](auto& bot) { return bot.Result == ArenaFightResultEnum::BotLoss; });
}

bool Arena::CanFight(int index) const {
  return !AreOpponentsLoading() && index >= 0 && index < std::ssize(arena.Bots) &&
         arena.Bots[static_cast<size_t>(index)].Result != ArenaFightResultEnum::BotLoss;
}

// Actions

// Tokens need events of their own, because they are stored on the server instead of with the hero.
void Arena::Report(Token kind, int amount, const char* reason) const {
  hero.Context().analytics.ReportEvent(
      amount < 0 ? "arena_expense" : "arena_income",
      {{"resource_type", kind == Token::Fight ? "ArenaFightToken" : "ArenaRefreshToken"},
       {"amount", std::abs(amount)},
       {"transaction_type", reason}});
}

std::shared_ptr<const config::ArenaLocation> Arena::Begin(int index) {
  if (!CanFight(index)) throw std::runtime_error("This opponent can't be fought.");
  if (Tokens(Token::Fight) < 1) throw std::runtime_error("There are no fight tokens left.");
  opponent = std::make_shared<online::ArenaBotDto>(arena.Bots[static_cast<size_t>(index)]);
  --arena.Tokens.FightTokens;
  Report(Token::Fight, -1, "start_arena_fight");
  client.Send<online::StartFightResponse>("pvp/start_fight", online::StartFightRequest{opponent->Id, Type()});
  return std::make_shared<config::ArenaLocation>(opponent, opponent->Name,
                                                 hero.Context().stuff.Levels.Clamp(opponent->Level));
}

// Saves the result before anyone is notified.
void Arena::End(ArenaFightResultEnum result) {
  const auto fought = std::exchange(opponent, nullptr);
  if (!fought) return;
  Reports().push_back({.ID = engine::UniqueId(),
                       .Hero = static_cast<int>(Type()),
                       .Opponent = fought->Id,
                       .Result = static_cast<int>(result),
                       .Server = client.Server->Address()});
  data.ForceSave();

  const bool isWon = result == ArenaFightResultEnum::BotLoss;
  std::vector<std::string> skills;
  for (const online::SkillDto& skill : fought->Skills) skills.push_back(skill.Id);
  if (result != ArenaFightResultEnum::Unknown)
    hero.Context().analytics.ReportEvent("arena_fight_ended", {{"result", isWon ? "won" : "lost"},
                                                               {"parameters_json", engine::ToJson(skills)},
                                                               {"enemy_level_arena", fought->Level},
                                                               {"result_rating_visible", OwnEntry().Stars},
                                                               {"result_rating_hidden", OwnEntry().Rating}});
  Reload();
}

void Arena::RequestNewOpponents() {
  if (AreOpponentsLoading()) return;
  if (Tokens(Token::Refresh) < 1) throw std::runtime_error("There are no refresh tokens left.");
  --arena.Tokens.RefreshTokens;
  hero.Context().analytics.ReportEvent("refresh_enemy_list");
  Report(Token::Refresh, -1, "refresh_bots");
  opponentsRequest = client.Send("pvp/refresh_arena", online::ArenaRequest{Type(), arena.LastModified, hero.Level()},
                                 Then<online::ArenaResponse>([](Arena& self, const auto& response) {
                                   self.opponentsRequest.reset();
                                   self.Apply(response);
                                 }));
}

void Arena::Buy(Token kind, PaymentMethod method) {
  const bool isFight = kind == Token::Fight;
  const int count = TokensFor(kind, method);
  if (method == PaymentMethod::Crystals)
    data.Player().ChangeHard(-Price(kind), isFight ? "arena_fight_tokens" : "arena_refresh_tokens");
  Reports().push_back({.ID = engine::UniqueId(),
                       .Hero = static_cast<int>(Type()),
                       .FightTokens = isFight ? count : 0,
                       .RefreshTokens = isFight ? 0 : count});
  data.ForceSave();

  int& tokens = isFight ? arena.Tokens.FightTokens : arena.Tokens.RefreshTokens;
  tokens += count;
  Report(kind, count, method == PaymentMethod::Crystals ? "hard" : "video_ad");
  Send(Reports().back());
  OnChanged.RaiseSafely();
}

}  // namespace arena
