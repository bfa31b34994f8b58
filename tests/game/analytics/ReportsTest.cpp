/*
 * Checks how often an error counts as repeated, and which balance the report of an event contains.
 */
#include "game/analytics/Reports.h"

#include <gmock/gmock.h>

#include "game/analytics/Report.h"
#include "game/model/account/Account.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(ReportsTest, RepeatedErrorsAreCounted) {
  analytics::ErrorCounter errors;
  // Counts are kept for each message, so another error in between starts at 1. The step from 0.6
  // to 2 is a pause, after which "no gold" is new again.
  for (int i = 1; i <= 6; ++i) EXPECT_EQ(errors.Count("no gold", 0.1 * i), i);
  EXPECT_EQ(errors.Count("no crystals", 0.7), 1);
  EXPECT_EQ(errors.Count("no gold", 2), 1) << "after a pause";
}

// Loot is reported up to a minute late, when it may already be spent.
TEST(ReportsTest, EventsContainTheBalanceBeforeTheChangeExceptForLoot) {
  TestContext context(GameTables());
  model::Account account(context);
  account.AddHero("dwarf_male", "Tester", {}).ChangeGold(70, "gift");
  account.SelectHero("dwarf_male");
  struct {
    const char* reason;
    int amount;
    const char* expected;
  } constexpr cases[] = {
      {"item_craft", -30, "\"soft\":100"}, {"item_sold", 20, "\"soft\":50"}, {"loot", 500, "\"soft\":70"}};
  // The account keeps its 70 gold, which is the balance after the change. Subtracting the amount
  // gives 70 - (-30) = 100 and 70 - 20 = 50.
  for (const auto& [reason, amount, expected] : cases) {
    auto event = analytics::ToEventReport({.name = "gold", .amount = amount, .reason = reason, .account = account});
    EXPECT_THAT(event->Take(), testing::HasSubstr(expected)) << reason;
  }
}
