/*
 * Plays the tutorial to its end with a player who strays at each turn, as the seed decides, and
 * counts frames to tell the time at 60 to the second.
 */
#include "tools/runs/Lessons.h"

#include <fmt/format.h>

#include "tests/support/NewPlayer.h"

namespace runs {

std::string TakeLessons(int seed) {
  PlayedGame game({.offscreen = true, .seed = seed});
  game.TakeLessons();
  int64_t frames = 0;
  game.OnFrame = [&frames] { ++frames; };
  engine::Random taste(seed);
  NewPlayer player(game);
  player.Patience = 1200;
  player.OnTurn = [&] { player.Stray(taste); };
  try {
    player.ChooseHero(seed % 2 ? config::PlayerClass::Dwarf : config::PlayerClass::Drow);
    player.LearnUntil("TutorialEnded");
  } catch (const std::exception& error) {
    // Taken while the game still stands where the player failed.
    game.SavePicture(fmt::format("lessons_fault_{}", seed));
    throw std::runtime_error(fmt::format("seed {}: {}", seed, error.what()));
  }
  return fmt::format("seed {}: {:.0f} s", seed, static_cast<double>(frames) / 60);
}

}  // namespace runs
