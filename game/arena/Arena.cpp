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
      growth(hero.OnLevelChanged.Connect([this] { Look(); })) {}

// Updates from the server

template <class Answer>
std::function<void(const Answer&)> Arena::Then(std::function<void(Arena&, const Answer&)> take) {
  return [self = engine::Ref<Arena>(this), take = std::move(take)](const Answer& answer) {
    if (self) take(*self, answer);
  };
}

// Games started directly in a dungeon have no account on the server, and therefore no key.
void Arena::Look() {
  if (!IsOpen() || opponent || client.Key.empty()) return;
  const std::string here = client.Server->Address();
  for (const model::save::ArenaReport& report : Reports())
    if (report.Server.value_or(here) == here) Send(report);
  const auto answer = client.Ask("pvp/get_arena", online::ArenaRequest{Type(), arena.LastModified, hero.Level()},
                                 Then<online::ArenaResponse>(&Arena::Take));
  if (!looked || looked->Done()) looked = answer;  // the oldest pending request shows whether the server answers
  client.Ask("pvp/get_season", online::GetRatingsRequest{Type()},
             Then<online::GetRatingsResponse>([](Arena& self, const auto& answer) {
               if (answer.Season) self.season = *answer.Season;
               self.Changed();
             }));
  if (TimeTo(rules.EndUnixTimeSeconds * 1000) > engine::TimeSpan()) return;
  client.Look("pvp/get_season_config?character_type=" + std::string(engine::NameOf(Type())),
              Then<online::GetLeaguesConfigResponse>([](Arena& self, const auto& answer) {
                if (answer.SeasonConfig) self.rules = *answer.SeasonConfig;
                self.Changed();
              }));
  client.Ask("pvp/get_season_rewards", online::ArenaRequest{Type(), 0, hero.Level()},
             Then<online::SeasonRewardResponse>([](Arena& self, const auto& answer) {
               self.prizes = answer.SeasonRewards;
               self.Changed();
             }));
}

void Arena::Take(const online::ArenaResponse& answer) {
  if (answer.Arena) arena = *answer.Arena;  // nullopt if nothing has changed
  Changed();
}

void Arena::Changed() {
  const DateTime now = hero.Context().clock.Time();
  due = {};
  for (const int64_t moment :
       {arena.Tokens.RefillFightTokensTime, arena.Tokens.RefillRefreshTokensTime, season.EndUnixTimeSeconds * 1000}) {
    const DateTime time = DateTime::FromUnixMilliseconds(moment);
    if (time > now && (due == DateTime() || time < due)) due = time;
  }
  OnChanged.RaiseEach();
}

void Arena::Update() {
  if (others && others->Failed()) {
    others.reset();
    Look();
  }
  if (due == DateTime() || hero.Context().clock.Time() < due) return;
  due = {};
  Look();
  rewards.UpdateRewards();  // a season may have ended
}

// Reports to the server

std::vector<model::save::ArenaReport>& Arena::Reports() const {
  return data.Player().Record().ArenaReports;
}

void Arena::Send(const model::save::ArenaReport& report) {
  const std::string& id = report.ID;
  const auto type = static_cast<CharacterType>(report.Hero);
  if (report.Opponent.empty())
    return void(client.Ask("pvp/refill_tokens",
                           online::RefillTokensRequest{report.FightTokens, report.RefreshTokens, type},
                           Then<online::ArenaResponse>([id](Arena& self, const auto& answer) {
                             if (self.Forget(id)) self.Take(answer);
                           }),
                           id));
  client.Ask("pvp/finish_fight",
             online::FinishFightRequest{report.Opponent, type, static_cast<ArenaFightResultEnum>(report.Result)},
             Then<online::FinishFightResponse>([id](Arena& self, const auto& answer) {
               if (self.Forget(id)) self.TakePrizes(answer);
             }),
             id);
}

// False if the server had already confirmed it.
bool Arena::Forget(const std::string& report) {
  const bool isNews = std::erase_if(Reports(), [&](const auto& each) { return each.ID == report; }) > 0;
  if (isNews) hero.Context().Changed();
  return isNews;
}

// Granting the prizes saves the game, including the removal of the report.
void Arena::TakePrizes(const online::FinishFightResponse& answer) {
  std::vector<online::RewardDto> won;
  const online::FightRewardDto told = answer.fightReward.value_or(online::FightRewardDto());
  if (told.FightWinReward) won.push_back(*told.FightWinReward);
  if (told.LeagueEnterReward && told.LeagueEnterReward->FirstEnterReward)
    won.push_back(*told.LeagueEnterReward->FirstEnterReward);
  rewards.Give(won);
  OnChanged.RaiseEach();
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
engine::TimeSpan Arena::TimeToMore(Token kind) const {
  const bool isFight = kind == Token::Fight;
  return TimeTo(isFight ? arena.Tokens.RefillFightTokensTime : arena.Tokens.RefillRefreshTokensTime);
}
engine::TimeSpan Arena::TimeOfSeason() const {
  return TimeTo(season.EndUnixTimeSeconds * 1000);
}

int Arena::Tokens(Token kind) const {
  return kind == Token::Fight ? arena.Tokens.FightTokens : arena.Tokens.RefreshTokens;
}
int Arena::MostTokens(Token kind) const {
  return kind == Token::Fight ? Config().MaxFightTokens : Config().MaxRefreshTokens;
}
int Arena::Price(Token kind) const {
  return kind == Token::Fight ? Config().FightTokenPrice : Config().RefreshTokenPrice;
}
int Arena::TokensFor(Token kind, Way way) const {
  const config::ArenaConfig& config = Config();
  if (way == Way::Video)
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

bool Arena::CanFight(int place) const {
  return !AreOthersComing() && place >= 0 && place < std::ssize(arena.Bots) &&
         arena.Bots[static_cast<size_t>(place)].Result != ArenaFightResultEnum::BotLoss;
}

// Actions

// Tokens need events of their own, because they are stored on the server instead of with the hero.
void Arena::Report(Token kind, int amount, const char* reason) const {
  hero.Context().analytics.Did(amount < 0 ? "arena_expense" : "arena_income",
                               {{"resource_type", kind == Token::Fight ? "ArenaFightToken" : "ArenaRefreshToken"},
                                {"amount", std::abs(amount)},
                                {"transaction_type", reason}});
}

std::shared_ptr<const config::ArenaLocation> Arena::Begin(int place) {
  if (!CanFight(place)) throw std::runtime_error("This opponent can't be fought.");
  if (Tokens(Token::Fight) < 1) throw std::runtime_error("There are no fight tokens left.");
  opponent = std::make_shared<online::ArenaBotDto>(arena.Bots[static_cast<size_t>(place)]);
  --arena.Tokens.FightTokens;
  Report(Token::Fight, -1, "start_arena_fight");
  client.Ask<online::StartFightResponse>("pvp/start_fight", online::StartFightRequest{opponent->Id, Type()});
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
    hero.Context().analytics.Did("arena_fight_ended", {{"result", isWon ? "won" : "lost"},
                                                       {"parameters_json", engine::ToJson(skills)},
                                                       {"enemy_level_arena", fought->Level},
                                                       {"result_rating_visible", Own().Stars},
                                                       {"result_rating_hidden", Own().Rating}});
  Look();
}

void Arena::TakeOthers() {
  if (AreOthersComing()) return;
  if (Tokens(Token::Refresh) < 1) throw std::runtime_error("There are no refresh tokens left.");
  --arena.Tokens.RefreshTokens;
  hero.Context().analytics.Did("refresh_enemy_list");
  Report(Token::Refresh, -1, "refresh_bots");
  others = client.Ask("pvp/refresh_arena", online::ArenaRequest{Type(), arena.LastModified, hero.Level()},
                      Then<online::ArenaResponse>([](Arena& self, const auto& answer) {
                        self.others.reset();
                        self.Take(answer);
                      }));
}

void Arena::Buy(Token kind, Way way) {
  const bool isFight = kind == Token::Fight;
  const int count = TokensFor(kind, way);
  if (way == Way::Crystals)
    data.Player().ChangeHard(-Price(kind), isFight ? "arena_fight_tokens" : "arena_refresh_tokens");
  Reports().push_back({.ID = engine::UniqueId(),
                       .Hero = static_cast<int>(Type()),
                       .FightTokens = isFight ? count : 0,
                       .RefreshTokens = isFight ? 0 : count});
  data.ForceSave();

  (isFight ? arena.Tokens.FightTokens : arena.Tokens.RefreshTokens) += count;
  Report(kind, count, way == Way::Crystals ? "hard" : "video_ad");
  Send(Reports().back());
  OnChanged.RaiseEach();
}

}  // namespace arena
