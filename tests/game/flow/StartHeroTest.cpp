#include "game/flow/StartHero.h"

#include <gtest/gtest.h>

#include "game/model/account/Account.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(StartHeroTest, NumbersThatAreTooHighAreRefused) {
  const struct {
    app::StartOptions start;
    const char* error;
  } cases[] = {
      {{.dungeon = 801}, "--dungeon needs a number from 1 to 800"},
      {{.tower = 41}, "--tower needs a number from 1 to 40"},
      {{.maze = 31}, "--maze needs a number from 1 to 30"},
      {{.portal = 9}, "--portal needs a number from 1 to 8"},
      {{.arena = 2'000'000}, "--arena needs a number from 1 to 1000000"},
      {{.portal = 1, .level = 51}, "--level needs a number from 1 to 50"},
  };
  for (const auto& [start, error] : cases) {
    TestContext context(GameTables());
    model::Account account(context);
    try {
      flow::MakeStartHero(account, GameTables(), start);
      ADD_FAILURE() << error;
    } catch (const std::runtime_error& thrown) {
      EXPECT_STREQ(thrown.what(), error);
    }
  }
}
