/*
 * Lets a bot play the tutorial with random actions in between; the seed decides these actions and
 * the hero, so a failure is reported with its seed and a screenshot.
 */
#include "tools/runs/Tutorial.h"

#include <fmt/format.h>

#include "tests/bots/TutorialBot.h"

namespace runs {

std::string PlayTutorial(int seed) {
  GameDriver game({.offscreen = true, .seed = seed});
  game.EnableTutorial();
  int64_t frames = 0;
  game.onFrame = [&frames] { ++frames; };
  engine::Random random(seed);
  TutorialBot bot(game);
  bot.stepTimeout = 1200;
  bot.beforeAction = [&] { bot.DoSomethingElse(random); };
  try {
    bot.ChooseHero(seed % 2 ? config::PlayerClass::Dwarf : config::PlayerClass::Drow);
    bot.PlayUntilStep("TutorialEnded");
  } catch (const std::exception& error) {
    game.TakeScreenshot(fmt::format("tutorial_fault_{}", seed));
    throw std::runtime_error(fmt::format("seed {}: {}", seed, error.what()));
  }
  // Counts game time at 60 frames a second, however fast they were computed: 3600 frames are 60 s.
  return fmt::format("seed {}: {:.0f} s", seed, static_cast<double>(frames) / 60);
}

}  // namespace runs
