/*
 * Checks how errors are counted and which balance the report of an event contains.
 */
#include "game/account/Reports.h"

#include <gmock/gmock.h>

#include "game/account/Report.h"
#include "game/model/account/Player.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(ReportsTest, RepeatedErrorsAreCounted) {
  account::ErrorCounter errors;
  // Each message has its own count, so "no crystals" starts at 1. The count of "no gold" starts
  // again at 2, which is 1.4 after its last repetition at 0.6.
  for (int i = 1; i <= 6; ++i) EXPECT_EQ(errors.Count("no gold", 0.1 * i), i);
  EXPECT_EQ(errors.Count("no crystals", 0.7), 1);
  EXPECT_EQ(errors.Count("no gold", 2), 1) << "after a pause";
}

// Loot is reported up to a minute late, when it may already be spent.
TEST(ReportsTest, EventsContainTheBalanceBeforeTheChangeExceptForLoot) {
  TestContext context(GameTables());
  model::Player player(context);
  player.AddCharacter("dwarf_male", "Tester", {}).ChangeSoft(70, "gift");
  player.SelectCharacter("dwarf_male");
  struct {
    const char* reason;
    int amount;
    const char* expected;
  } constexpr cases[] = {
      {"item_craft", -30, "\"soft\":100"}, {"item_sold", 20, "\"soft\":50"}, {"loot", 500, "\"soft\":70"}};
  // The player has 70 gold throughout, as if the change were already made: crafting gives 70 + 30
  // = 100, a sale 70 - 20 = 50.
  for (const auto& [reason, amount, expected] : cases) {
    auto event = account::ToEventReport({.name = "gold", .amount = amount, .reason = reason, .account = player});
    EXPECT_THAT(event->Take(), testing::HasSubstr(expected)) << reason;
  }
}
