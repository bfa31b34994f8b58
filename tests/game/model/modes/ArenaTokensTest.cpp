/*
 * Checks how free arena tokens are refilled from a stored count and time, and when the next refill
 * is due, for a series of stored states at one fixed moment. A last check spends a token between
 * two refills.
 */
#include "game/model/modes/ArenaTokens.h"

#include <gtest/gtest.h>

#include <limits>

#include "game/config/ArenaConfig.h"

TEST(ArenaTokensTest, FreeTokensArriveUpToTheMaximum) {
  constexpr int64_t hour = 3'600'000, now = 500'000 * hour;
  const config::ArenaConfig config{.MaxRefreshTokens = 3, .MaxFightTokens = 3};
  const model::FreeTokens fights = model::FreeFightTokens(config), refreshes = model::FreeRefreshTokens(config);
  constexpr int most = std::numeric_limits<int>::max();
  // Times are in milliseconds. After one and a half hours, for example, one fight token has
  // arrived and the next is due in half an hour, while new opponents come three at once after four
  // hours.
  const struct {
    const char* what;
    model::FreeTokens free;
    model::save::ArenaTokens stored;
    int count;
    int64_t next;  // after now; 0 if there are enough
  } cases[] = {
      {"new hero", fights, {}, 3, 0},
      {"just used up", fights, {0, now}, 0, hour},
      {"one and a half hours later", fights, {0, now - hour * 3 / 2}, 1, hour / 2},
      {"a year later", fights, {1, now - 8760 * hour}, 3, 0},
      {"bought", fights, {7, now - 8760 * hour}, 7, 0},
      {"as many as possible", fights, {most, now - hour}, most, 0},
      {"clock set back", fights, {1, now + 8760 * hour}, 1, hour},
      {"owed in an earlier version", fights, {-9, now - hour}, 1, hour},
      {"new opponents, too early", refreshes, {0, now - 3 * hour}, 0, hour},
      {"new opponents", refreshes, {0, now - 4 * hour}, 3, 0},
  };
  for (const auto& [what, free, stored, count, next] : cases) {
    SCOPED_TRACE(what);
    const model::save::ArenaTokens refilled = model::Refilled(stored, free, now);
    EXPECT_EQ(refilled.count, count);
    EXPECT_EQ(model::NextRefill(refilled, free), next == 0 ? 0 : now + next);
  }

  // The first refill reaches 3 and one is spent. Just half an hour passes until the second refill,
  // so the count stays at 2.
  model::save::ArenaTokens spent = model::Refilled({2, now - 90 * hour}, fights, now + hour / 2);
  --spent.count;
  EXPECT_EQ(model::Refilled(spent, fights, now + hour).count, 2) << "the wait only began when the hero spent one";
}
