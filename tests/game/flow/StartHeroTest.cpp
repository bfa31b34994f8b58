/*
 * Checks how flow::MakeStartHero turns start options into a hero on a new account, for the highest
 * dungeon and for numbers beyond the limits.
 */
#include "game/flow/StartHero.h"

#include <gtest/gtest.h>

#include "game/model/account/Account.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(StartHeroTest, HeroesStartInTheLastDungeonWithTheHighestLevel) {
  TestContext context(GameTables());
  model::Account account(context);
  // The option counts dungeons from 1 and CurrentDungeon from 0: with 1600 dungeons, option 1600
  // gives 1599.
  const auto last = static_cast<int>(GameTables().dungeons.Count());
  flow::MakeStartHero(account, GameTables(), {.dungeon = last});
  EXPECT_EQ(account.SelectedHero().CurrentDungeon(), last - 1);
  EXPECT_EQ(account.SelectedHero().Level(), 50) << "the monsters have level 60";
}

TEST(StartHeroTest, NumbersThatAreTooHighAreRefused) {
  // Most numbers are just one above their limit. The case for the level also names a valid portal,
  // so the level is its only error.
  const struct {
    app::StartOptions start;
    const char* error;
  } cases[] = {
      {{.dungeon = 1601}, "--dungeon needs a number from 1 to 1600"},
      {{.tower = 41}, "--tower needs a number from 1 to 40"},
      {{.maze = 31}, "--maze needs a number from 1 to 30"},
      {{.portal = 9}, "--portal needs a number from 1 to 8"},
      {{.arena = 2'000'000}, "--arena needs a number from 1 to 1000000"},
      {{.portal = 1, .level = 51}, "--level needs a number from 1 to 50"},
  };
  for (const auto& [start, error] : cases) {
    // A new account for each case, so that a refused start can't influence the next.
    TestContext context(GameTables());
    model::Account account(context);
    try {
      flow::MakeStartHero(account, GameTables(), start);
      // Reached only if nothing was thrown.
      ADD_FAILURE() << error;
    } catch (const std::runtime_error& thrown) {
      EXPECT_STREQ(thrown.what(), error);
    }
  }
}
