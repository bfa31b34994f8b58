/*
 * A bot fights until the game leaves "GameState"; if the defeat window then offers it, the hero
 * gets up and the bot plays on with a new time limit.
 */
#include "tools/runs/OneRun.h"

#include <stdexcept>

#include "engine/core/Time.h"
#include "engine/ui/Interface.h"
#include "tests/bots/FightingBot.h"
#include "tests/bots/GameDriver.h"

namespace runs {

static std::string PlayUntilResult(GameDriver& game) {
  constexpr double timeout = 15 * 60;
  FightingBot bot;
  const double start = engine::Time::Now();
  while (GameDriver::State() == "GameState") {
    bot.Update();
    game.Frame();
    if (engine::Time::Now() - start > timeout) throw std::runtime_error("the run does not end");
  }
  // Kept before the next 5 seconds, during which the state could change.
  const std::string state = GameDriver::State();
  game.Play(5);  // the result is shown
  return state;
}

RunResult PlayToTheEnd(GameDriver& game) {
  constexpr const char* getUpAgain = "DefeatWindow/Content/Resurrect";
  const double start = engine::Time::Now();
  RunResult result{.state = PlayUntilResult(game)};
  if (engine::FindShown(getUpAgain)) {
    game.Tap(getUpAgain);
    game.WaitForState("GameState");
    result.gotUp = true;
    result.state = PlayUntilResult(game);
  }
  // Includes the seconds in which results were shown, so it's slightly more than the fighting
  // time.
  result.minutes = (engine::Time::Now() - start) / 60;
  return result;
}

}  // namespace runs
