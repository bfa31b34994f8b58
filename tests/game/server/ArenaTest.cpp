/*
 * Checks the arena of one player on the server: opponents, tokens, fights, leagues and seasons.
 * The state passes from call to call only through the files in a temporary folder, because Arena()
 * builds a new object each time. Tests move the time by changing now, and repeat a request by
 * using its id again. Stars link the parts: a win adds one and a defeat takes one, their number
 * decides the league and the place, and half of them remain when a season ends.
 */
#include "game/server/Arena.h"

#include <gtest/gtest.h>

#include "game/server/Ranking.h"
#include "game/server/Season.h"
#include "tests/support/GameTables.h"
#include "tests/support/TempFolder.h"

using online::ArenaFightResultEnum;
using online::CharacterType;
using enum ArenaFightResultEnum;

namespace {

constexpr std::chrono::days week(7), year(365);
constexpr int heroLevel = 12;

// Every request loads the arena from its file, as after a restart.
struct ServerArenaTest : testing::Test {
  server::Arena Arena() { return {files, "player", CharacterType::Dwarf, now}; }
  // Without an id, each request gets a new number and counts separately. The same id twice stands
  // for a request that was sent again, which must have no further effect.
  server::Arena::RequestInfo Request(std::string id = {}) {
    if (id.empty()) id = std::to_string(++requestCount);
    return {GameTables(), id, "English"};
  }
  online::ArenaDto GetArena() { return Arena().GetState(Request(), heroLevel); }
  int Stars() { return Arena().GetSeason("English").OwnPosition->Stars; }
  int FightTokens() { return GetArena().Tokens.FightTokens; }

  // This is always the first opponent, even if already beaten. GetArena() has to come before
  // Begin(), since it counts an open fight as lost.
  online::FightRewardDto Fight(ArenaFightResultEnum result) {
    const std::string opponent = GetArena().Bots.at(0).Id;
    Arena().Begin(Request(), opponent);
    return Arena().End(Request(), opponent, result);
  }
  void Win(int fights) {  // also counts without tokens
    for (int i = 0; i < fights; ++i) Fight(BotLoss);
  }

  TempFolder folder;
  engine::Files files{folder.path};
  engine::DateTime now{2026, 5, 6, 12};  // a Wednesday
  int requestCount = 0;
};

}  // namespace

TEST_F(ServerArenaTest, OpponentsStayUntilTheyAreReplaced) {
  const auto names = [](const online::ArenaDto& arena) {
    std::vector<std::string> all;
    for (const auto& bot : arena.Bots) all.push_back(bot.Name);
    return all;
  };
  const auto first = names(GetArena());
  ASSERT_EQ(first.size(), 3u);
  Win(1);
  EXPECT_EQ(names(GetArena()), first);
  const auto others = Arena().ReplaceOpponents(Request("others"), heroLevel);
  EXPECT_NE(names(others), first);
  EXPECT_EQ(others.Bots[0].Result, Unknown) << "only the previous one was beaten";
  EXPECT_EQ(others.Tokens.RefreshTokens, 2);
  EXPECT_EQ(names(Arena().ReplaceOpponents(Request("others"), heroLevel)), names(others))
      << "repeated because the response was lost";
  // Two tokens are left, so the third call finds none. The number stops at 0, but the opponents
  // are still replaced.
  for (int i = 0; i < 3; ++i) Arena().ReplaceOpponents(Request(), heroLevel);
  const auto last = names(GetArena());
  EXPECT_EQ(GetArena().Tokens.RefreshTokens, 0);
  EXPECT_NE(names(Arena().ReplaceOpponents(Request(), heroLevel)), last) << "the game says whether there are tokens";
}

TEST_F(ServerArenaTest, FirstOpponentsAreWeaker) {
  const auto levels = [this] {
    std::vector<int> all;
    for (const auto& bot : GetArena().Bots) all.push_back(bot.Level);
    return all;
  };
  // The hero has level 12, so the first opponents are up to two levels below him. After 20 wins
  // all of them have his level.
  EXPECT_EQ(levels(), (std::vector{10, 11, 12}));
  Win(20);
  EXPECT_EQ(levels(), (std::vector{12, 12, 12}));
}

TEST_F(ServerArenaTest, TokensAreCountedForEarlierVersionsOfTheGame) {
  // There are three tokens at first, so the fourth fight has none to take. If it left a debt of
  // one, the hour below would only bring the number back to 0.
  Win(4);
  EXPECT_EQ(FightTokens(), 0) << "none are owed";
  now = now + std::chrono::hours(1);
  EXPECT_EQ(FightTokens(), 1);
  EXPECT_EQ(GetArena().Tokens.RefillFightTokensTime, (now + std::chrono::hours(1)).UnixMilliseconds());
  Arena().AddTokens(Request("paid"), 3, -1);
  // The repeated request adds nothing: 1 + 3 = 4, not 7.
  Arena().AddTokens(Request("paid"), 3, -1);
  EXPECT_EQ(FightTokens(), 4);
  EXPECT_EQ(GetArena().Tokens.RefreshTokens, 3) << "a negative number is ignored";
}

TEST_F(ServerArenaTest, EachFightCountsOnce) {
  const std::string opponent = GetArena().Bots[1].Id;
  Arena().Begin(Request("begin"), opponent);
  Arena().Begin(Request("begin"), opponent);
  // The repeated report returns the same reward with the same id, so the game can't mistake it for
  // a second one.
  const auto first = Arena().End(Request("end"), opponent, BotLoss),
             repeated = Arena().End(Request("end"), opponent, BotLoss);
  EXPECT_EQ(Stars(), 1);
  ASSERT_TRUE(first.FightWinReward && repeated.FightWinReward);
  EXPECT_EQ(first.FightWinReward->Id, repeated.FightWinReward->Id);
  EXPECT_GT(first.FightWinReward->Container.Soft->Amount, 0);
  EXPECT_EQ(FightTokens(), 2);
  EXPECT_EQ(GetArena().Bots[1].Result, BotLoss);
  EXPECT_FALSE(Arena().End(Request(), opponent, BotLoss).FightWinReward) << "the fight is over";

  Fight(Unknown);
  EXPECT_EQ(FightTokens(), 2) << "an unknown result costs no token";
  EXPECT_EQ(Stars(), 1);
  Arena().Begin(Request(), opponent);
  // Asking for the state settles the open fight as a defeat, which takes the only star. The next
  // defeat leaves the number at 0 instead of making it negative.
  EXPECT_EQ(GetArena().Bots[1].Result, BotWin) << "a fight without a reported end is lost";
  EXPECT_EQ(Stars(), 0);
  EXPECT_FALSE(Fight(BotWin).FightWinReward);
  EXPECT_EQ(Stars(), 0);
}

TEST_F(ServerArenaTest, FightCountsWithoutItsStart) {
  const std::string opponent = GetArena().Bots[0].Id;
  EXPECT_TRUE(Arena().End(Request(), opponent, BotLoss).FightWinReward);
  EXPECT_EQ(FightTokens(), 2);
  EXPECT_EQ(Stars(), 1);
}

// Each of the 13 leagues spans five stars.
TEST_F(ServerArenaTest, EnteringALeagueIsRewardedOnce) {
  Win(4);
  // The fifth win makes five stars and thus reaches the second lowest league. A defeat and a win
  // then lead from 5 to 4 and back to 5, which is no new entry.
  const auto entered = Fight(BotLoss).LeagueEnterReward;
  ASSERT_TRUE(entered);
  EXPECT_EQ(entered->LeagueNr, 11) << "the highest league is 0, the lowest 12";
  EXPECT_EQ(entered->FirstEnterReward->Container.Hard->Amount,
            server::PrizeOfLeague(1).FirstEnterReward->Container.Hard->Amount);
  Fight(BotWin);
  EXPECT_FALSE(Fight(BotLoss).LeagueEnterReward);

  now = now + week;
  // Half of 5 is rounded down to 2; two wins make 4, and the next one reaches the league again.
  Win(2);
  EXPECT_TRUE(Fight(BotLoss).LeagueEnterReward) << "a new season began with half of the stars: 2";
}

TEST_F(ServerArenaTest, EachSeasonIsRewardedOnce) {
  Win(12);
  now = now + week + week;
  // Two weeks have passed, but the 12 stars were halved only once.
  EXPECT_EQ(Stars(), 6);
  const auto prizes = Arena().Prizes();
  ASSERT_EQ(prizes.size(), 2u) << "one for the place, one for the stars";
  EXPECT_EQ(prizes[1].Container.Hard->Amount, server::PrizeOfStars(12));
  EXPECT_NE(prizes[0].SourceType, prizes[1].SourceType)
      << "the same window twice looks as if the first click was ignored";
  now = now + week;
  EXPECT_EQ(Arena().Prizes().size(), 2u) << "there was no fight in this season";

  Win(1);
  // The jump ahead ends and pays the season of the last fight. When the clock is right again,
  // another fight falls into the same season, which must not be paid a second time.
  now = now + year;
  EXPECT_EQ(Arena().Prizes().size(), 3u);
  now = now - year;
  Win(1);
  now = now + week;
  EXPECT_EQ(Arena().Prizes().size(), 3u) << "this season has already been paid";
}

TEST_F(ServerArenaTest, WrongClockDoesntEndASeasonTwice) {
  Win(12);
  // The clock is behind at first and then corrected. Neither step may end the season, or the 12
  // stars would be halved.
  for (const auto wrong : {-5 * week, -2 * week}) {
    now = now + wrong;
    EXPECT_EQ(Stars(), 12);
    now = now - wrong;
    EXPECT_EQ(Stars(), 12) << "the season isn't over yet";
  }
  now = now + week;
  EXPECT_EQ(Stars(), 6);

  now = now + year;
  // The trace is 6 / 2 = 3 after the jump, 3 + 3 = 6 after the wins, and 6 / 2 = 3 after the
  // regular end of the week.
  EXPECT_EQ(Stars(), 3);
  now = now - year;
  Win(3);
  now = now + week;
  EXPECT_EQ(Stars(), 3) << "the clock was ahead for a while, but the seasons still end";
}

// The fight counted as lost, until a late report says that it was cancelled.
TEST_F(ServerArenaTest, ReturnedTokenDoesntOverflow) {
  constexpr int most = std::numeric_limits<int>::max();
  const std::string opponent = GetArena().Bots.at(0).Id;
  Arena().Begin(Request(), opponent);
  GetArena();
  // The defeat left two tokens. Adding the largest int, and then returning the token of the
  // cancelled fight, would both exceed the range, so the number has to stop at the maximum.
  Arena().AddTokens(Request(), most, 0);
  Arena().End(Request(), opponent, Unknown);
  EXPECT_EQ(FightTokens(), most);
}

TEST(SeasonTest, StarsDetermineThePlace) {
  // A season is identified by the Unix time of its start, the Monday of its week.
  const int64_t season = server::SeasonOf({2026, 5, 6});
  EXPECT_EQ(season, engine::DateTime(2026, 5, 4).UnixSeconds());
  const engine::DateTime end(2026, 5, 11);
  // Recorded values. A change means that the season has become easier or harder.
  for (const auto& [stars, place] : {std::pair{0, 193}, {28, 97}, {41, 69}, {61, 32}, {80, 1}})
    EXPECT_EQ(server::PlaceWith(stars, season, end), place) << stars;
  EXPECT_LT(server::PlaceWith(28, season, {2026, 5, 5}), 97) << "the other players have only just started, too";
}

TEST_F(ServerArenaTest, LeaderboardHasOneRowForEachPlace) {
  Win(9);
  const auto season = Arena().GetSeason("English");
  ASSERT_EQ(season.Leaderboard.size(), 201u);
  int place = 0;
  for (const auto& row : season.Leaderboard) EXPECT_EQ(row.Place, ++place);
  // The player's own row is the one without a name. It is found by its place, which starts at 1.
  EXPECT_EQ(season.Leaderboard[static_cast<size_t>(season.OwnPosition->Place) - 1].CharacterName, "");
  std::set<std::string> names;
  for (const auto& row : season.Leaderboard) names.insert(row.CharacterName);
  // There are 200 other names and the player's empty one, all different.
  EXPECT_EQ(names.size(), 201u);
}
