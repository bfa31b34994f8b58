#include "tools/runs/Evening.h"

#include <fmt/format.h>

#include "tests/support/CuriousPlayer.h"

namespace runs {

std::string PlayEvening(int seed, double hours) {
  PlayedGame game({.offscreen = true, .seed = seed});
  CuriousPlayer player(game);
  std::string faults;
  player.OnNewWindow = [&](const std::string& window) {
    try {
      game.TakePicture("evening_" + window);
    } catch (const std::exception& error) {
      faults += fmt::format("\n  {}", error.what());
    }
  };
  player.Play(hours);
  return player.Report() + faults;
}

}  // namespace runs
