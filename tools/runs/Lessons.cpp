#include "tools/runs/Lessons.h"

#include <fmt/format.h>

#include "tests/support/NewPlayer.h"

namespace runs {

std::string TakeLessons(int seed) {
  constexpr int presses = 20;
  PlayedGame game({.offscreen = true, .seed = seed});
  game.TakeLessons();
  int64_t frames = 0;
  game.OnFrame = [&frames] { ++frames; };
  engine::Random taste(seed);
  NewPlayer player(game);
  player.Patience = 600;
  player.OnTurn = [&] {
    if (!NewPlayer::Target() && NewPlayer::Now().kind != tutorial::Kind::Waits) return;
    for (int press = 0; press < presses; ++press) player.PressAnything(taste);
  };
  try {
    player.ChooseHero(seed % 2 ? config::PlayerClass::Dwarf : config::PlayerClass::Drow);
    player.LearnUntil("TutorialEnded");
  } catch (const std::exception& error) {
    game.SavePicture(fmt::format("lessons_fault_{}", seed));
    throw std::runtime_error(fmt::format("seed {}: {}", seed, error.what()));
  }
  return fmt::format("seed {}: {:.0f} s", seed, static_cast<double>(frames) / 60);
}

}  // namespace runs
