/*
 * Checks that arena fights, tokens and opponents stay consistent between the game and the server
 * when replies are lost, the game restarts or the clocks disagree. The fixture creates the arena
 * from the client, the saved game and the rewards, loads it from the server, and updates it in
 * every frame that Play runs. Tests replace server.answer to disturb the connection, or move
 * context.now to let time pass. The results show in the account's crystals, the token counts and
 * the list of opponents.
 */
#include "game/arena/Arena.h"

#include <gtest/gtest.h>

#include "game/config/Locations.h"
#include "game/model/modes/ArenaLocation.h"
#include "game/model/save/Save.h"
#include "game/server/Progress.h"
#include "tests/support/ServerAccountFixture.h"

using arena::Token;
using enum online::ArenaFightResultEnum;

namespace {

struct ArenaTest : ServerAccountFixture {
  ArenaTest() : ServerAccountFixture(GameTables().arenaConfig.UnlockLevel) {
    savedGame->ForceSave();
    // This dereferences the arena, so Enter has to create it before the first frame is played.
    onFrame = [this] { arena->Update(); };
    Enter();
  }

  void Enter() {
    arena.emplace(client, *savedGame, *rewards);
    arena->Reload();
    Play();
  }
  void Restart() {
    // The arena was given the saved game and the rewards, so it goes before the fixture restarts
    // them. Enter then creates a new one from their successors.
    arena.reset();
    ServerAccountFixture::Restart();
    Enter();
  }
  // Results are named from the opponent's side: BotLoss is the player's victory, BotWin a defeat.
  // Playing after Begin lets the server hear of the fight before it ends.
  void Fight(int opponent, online::ArenaFightResultEnum result) {
    arena->Begin(opponent);
    Play();
    arena->End(result);
    Play();
  }
  int Crystals() { return PossessionsOf(savedGame->Account())["crystals"]; }

  std::optional<arena::Arena> arena;
};

}  // namespace

TEST_F(ArenaTest, VictoryIsRewardedOnceDespiteLostResponses) {
  ASSERT_EQ(arena->Opponents().size(), 3u);
  arena->Begin(0);
  Play();
  server.answer = [&](const services::Request& request) -> std::optional<services::Reply> {
    real.Handle(request, context.now);  // the server gets the report, but its response is lost
    return {};
  };
  arena->End(BotLoss);
  Play(3);
  EXPECT_EQ(Crystals(), 0);
  server.answer = [&](const services::Request& request) { return real.Handle(request, context.now); };
  // The server has already counted the victory, but the game doesn't know that. Whatever it
  // repeats now must yield one crystal and one star, not two, and the next restart must add
  // nothing.
  Restart();
  EXPECT_EQ(Crystals(), 1);
  EXPECT_EQ(arena->OwnEntry().Stars, 1);
  EXPECT_FALSE(arena->CanFight(0));
  EXPECT_TRUE(rewards->HasUnseen(online::RewardPlacement::Arena));
  Restart();
  EXPECT_EQ(Crystals(), 1);
  EXPECT_EQ(arena->OwnEntry().Stars, 1);
}

// The connection breaks off for so long that the game stops sending the result.
TEST_F(ArenaTest, VictoryCountsWhateverThePlayerDoesAfterwards) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"another fight", [&] { Fight(1, BotWin); }},
      {"new opponents", [&] { arena->RequestNewOpponents(); }},
  };
  for (const auto& [what, goOn] : cases) {
    SCOPED_TRACE(what);
    const int crystals = Crystals();
    arena->Begin(0);
    Play();
    // Without a function the server answers nothing at all. The old one is kept in order to
    // restore the connection later.
    const auto answer = std::exchange(server.answer, {});
    arena->End(BotLoss);
    constexpr int fifteenSeconds = 900;  // in frames
    Play(fifteenSeconds);
    EXPECT_FALSE(arena->CanFight(0)) << "the opponent is already beaten";
    server.answer = answer;
    goOn();
    Play();
    // The one crystal is for beating opponent 0, whose result was held back. The other fight is
    // lost and brings none.
    EXPECT_EQ(Crystals(), crystals + 1);
    // The next case needs an opponent 0 who isn't beaten yet.
    arena->RequestNewOpponents();
    Play();
  }
}

TEST_F(ArenaTest, InterruptedFightCountsAsLost) {
  arena->Begin(1);
  Play();
  // The fight has begun but has no result. The restarted game must treat it as a defeat, or
  // closing the game would be a way to avoid one.
  Restart();
  EXPECT_EQ(arena->Opponents()[1].Result, BotWin);
  EXPECT_EQ(arena->tokens.Count(Token::Fight), arena->tokens.Max(Token::Fight) - 1);
  arena->Begin(1);
  // Unknown cancels the fight. The count stays one below the maximum, which is the price of the
  // interrupted fight alone.
  arena->End(Unknown);
  Play();
  EXPECT_EQ(arena->tokens.Count(Token::Fight), arena->tokens.Max(Token::Fight) - 1) << "the fight never took place";
}

TEST_F(ArenaTest, PurchasedTokensSurviveARestart) {
  // The crystals are just enough for one purchase, which leaves 0. The second attempt below
  // therefore throws and must not add tokens.
  savedGame->Account().ChangeCrystals(arena->tokens.Price(Token::Fight), "gift");
  server.answer = {};
  const int expected =
      arena->tokens.Count(Token::Fight) + arena->tokens.CountFor(Token::Fight, arena::PaymentMethod::Crystals);
  arena->Buy(Token::Fight, arena::PaymentMethod::Crystals);
  EXPECT_EQ(Crystals(), 0);
  EXPECT_EQ(arena->tokens.Count(Token::Fight), expected);
  server.answer = [&](const services::Request& request) { return real.Handle(request, context.now); };
  // The purchase was made without a connection. Meeting the server again must neither drop the new
  // tokens nor add them twice.
  Restart();
  EXPECT_EQ(arena->tokens.Count(Token::Fight), expected);
  Restart();
  EXPECT_EQ(arena->tokens.Count(Token::Fight), expected);
  EXPECT_THROW(arena->Buy(Token::Fight, arena::PaymentMethod::Crystals), std::exception);
  EXPECT_EQ(arena->tokens.Count(Token::Fight), expected);
}

// A fight against an opponent who is about to be replaced wouldn't count.
TEST_F(ArenaTest, OpponentsCantBeFoughtWhileBeingReplaced) {
  const std::string before = arena->Opponents()[0].Id;
  arena->RequestNewOpponents();
  // The second request comes while the first is still open and must not cost another token, so the
  // count ends at one below the maximum.
  arena->RequestNewOpponents();
  EXPECT_FALSE(arena->CanFight(0));
  Play();
  EXPECT_TRUE(arena->CanFight(0));
  EXPECT_NE(arena->Opponents()[0].Id, before);
  EXPECT_EQ(arena->tokens.Count(Token::Refresh), arena->tokens.Max(Token::Refresh) - 1);

  server.answer = [&](const services::Request& request) {
    // Only the exchange of opponents is refused. The old ones must then become available again,
    // and listeners are told once.
    return request.path == "pvp/refresh_arena" ? services::Reply{400, ""} : real.Handle(request, context.now);
  };
  int failures = 0;
  const auto connection = arena->onNoNewOpponents.Connect([&failures] { ++failures; });
  arena->RequestNewOpponents();
  Play();
  EXPECT_TRUE(arena->CanFight(0)) << "there are no new opponents";
  EXPECT_EQ(failures, 1);
}

TEST_F(ArenaTest, NewOpponentsCostNothingIfTheServerDoesntRespond) {
  const int tokens = arena->tokens.Count(Token::Refresh);
  // The token may only be lost once the server has agreed to the exchange, so a refusal with 400
  // leaves the count as it was.
  server.answer = [](const services::Request&) { return services::Reply{400, ""}; };
  arena->RequestNewOpponents();
  Play();
  EXPECT_EQ(arena->tokens.Count(Token::Refresh), tokens) << "the server hasn't taken any";
}

TEST_F(ArenaTest, NewOpponentsCostATokenEvenIfTheGameCloses) {
  const int tokens = arena->tokens.Count(Token::Refresh);
  arena->RequestNewOpponents();
  // The arena is destroyed before any reply can reach it, so the cost must not depend on its
  // receiving one.
  Restart();
  EXPECT_EQ(arena->tokens.Count(Token::Refresh), tokens - 1);
}

TEST_F(ArenaTest, TokensRefillByTheGamesClock) {
  const int most = arena->tokens.Max(Token::Fight);
  // The mark of the progress in the save that the server would get. A token that refills by itself
  // must not change it, or waiting would look like playing.
  const auto mark = [&] { return server::ProgressOf(*savedGame->GetSaveForServer()).mark; };
  context.now = context.now + std::chrono::days(365);  // by mistake
  // The token is spent while the clock is a year ahead. Once the clock is right again, the token
  // must still be missing, and it must return after exactly the time that TimeToNext tells.
  Fight(0, BotWin);
  context.now = context.now - std::chrono::days(365);
  Play();
  EXPECT_EQ(arena->tokens.Count(Token::Fight), most - 1);
  const std::string before = mark();
  context.now = context.now + arena->tokens.TimeToNext(Token::Fight);
  Play();
  EXPECT_EQ(arena->tokens.Count(Token::Fight), most);
  EXPECT_EQ(mark(), before) << "nobody has played in between";
}

TEST_F(ArenaTest, SaveOfAnEarlierVersionTakesOverTheServersTokensOnce) {
  constexpr int bought = 3;  // by the earlier version
  client.Send<online::ArenaResponse>(
      "pvp/refill_tokens",
      online::RefillTokensRequest{.fightTokens = bought, .characterType = account::TypeOf(savedGame->Hero())});
  // This token goes into the save whose record is cleared below, so it isn't part of the expected
  // count.
  arena->Buy(Token::Fight, arena::PaymentMethod::Video);
  Play();
  const int tokens = arena->tokens.Max(Token::Fight) + bought;  // without those that another save has paid for
  // A save without token data stands for one of the earlier version. After the restart the count
  // comes from the server: the maximum plus the 3 bought, so it may exceed the maximum.
  savedGame->Hero().Record().progress.fightTokens = {};
  savedGame->ForceSave();
  Restart();
  EXPECT_EQ(arena->tokens.Count(Token::Fight), tokens);
  server.answer = {};
  // This fight is paid for without the server's knowledge. If the reload took over the server's
  // count once more, the spent token would be back.
  Fight(0, BotWin);
  server.answer = [&](const services::Request& request) { return real.Handle(request, context.now); };
  arena->Reload();
  Play();
  EXPECT_EQ(arena->tokens.Count(Token::Fight), tokens - 1);
}

TEST_F(ArenaTest, ServerIsntPolledRepeatedly) {
  constexpr int tenSeconds = 600;  // in frames
  Fight(0, BotWin);
  server.requests.clear();
  context.now = context.now + std::chrono::minutes(61);  // the token is back after an hour
  Play(tenSeconds);
  EXPECT_EQ(server.requests.size(), 0u);
  server.answer = [&](const services::Request& request) {
    // The game's clock is two weeks ahead of the server's, so the game expects a new season that
    // no reload can bring. It must not ask again in every one of the 600 frames.
    return real.Handle(request, context.now - std::chrono::days(14));  // the server is still in the old season
  };
  context.now = context.now + std::chrono::days(14);
  Play(tenSeconds);
  EXPECT_LE(server.requests.size(), 5u) << "a reload takes up to 4, and another one asks for the season's prizes";
}

TEST_F(ArenaTest, UnexpectedServerDataIsTolerated) {
  const auto respondWith = [&](const std::string& path, const std::string& body) {
    // The path and the body are captured by value, because the function is called long after
    // respondWith has returned.
    server.answer = [=, this](const services::Request& request) {
      return request.path.starts_with(path) ? services::Reply{200, body} : real.Handle(request, context.now);
    };
    context.now = context.now + std::chrono::days(14);  // makes the arena request the leagues again
    arena->Reload();
    Play();
  };
  // Without opponents all of them count as beaten, and index 0 must be refused instead of being
  // read.
  respondWith("pvp/get_arena", R"({"arena": {"bots": []}})");
  EXPECT_TRUE(arena->AreAllBeaten());
  EXPECT_FALSE(arena->CanFight(0));
  // Empty entries take default values, and more opponents than usual are accepted, so the seventh
  // can be fought.
  respondWith("pvp/get_arena", R"({"arena": {"bots": [{}, {}, {}, {}, {}, {}, {"level": 99}]}})");
  EXPECT_TRUE(arena->CanFight(6));
  // The only league covers ratings from 5 to 9, including 9. Ratings outside it have no league,
  // which must not be an error.
  respondWith("pvp/get_season_config", R"({"season_config": {"leagues": [{"lower_rating": 5, "upper_rating": 9}]}})");
  EXPECT_FALSE(arena->LeagueOf(-1));
  EXPECT_FALSE(arena->LeagueOf(10));
  EXPECT_TRUE(arena->LeagueOf(9));
  respondWith("pvp/get_arena", R"({"arena": {"tokens": {"fight_tokens": 1}, "bots": [{"level": 99}]}})");
  EXPECT_EQ(arena->Begin(0)->level, GameTables().levels.highest) << "no higher level has stats";
}
