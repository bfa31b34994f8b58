/*
 * Takes pictures of fights at regular intervals and measures how dark they are. TakeLooks lets a
 * scripted player fight, starting another game with the next seed whenever one ends too early,
 * until there are enough pictures. ShareNearlyBlack reads each saved picture back, and the report
 * gives the mean and each share.
 */
#include "tools/runs/Looks.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/device/Image.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/creatures/hero/Player.h"
#include "game/world/rooms/Room.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/ScriptedPlayer.h"

namespace runs {

namespace {

constexpr double between = 31, betweenBlows = 3;  // seconds

double ShareNearlyBlack(const std::filesystem::path& picture) {
  constexpr double nearlyBlack = 45;  // of 255
  const auto isDark = [](uint32_t pixel) {
    const auto channel = [pixel](int shift) { return static_cast<double>(pixel >> shift & 0xFF); };
    // Weighs red, green and blue by how bright they look: full blue comes to about 18 and is dark,
    // full red to about 54 and is not.
    return 0.2126 * channel(0) + 0.7152 * channel(8) + 0.0722 * channel(16) < nearlyBlack;
  };
  const engine::Image image = engine::Image::ReadPng(picture);
  return static_cast<double>(std::ranges::count_if(image.pixels, isDark)) / static_cast<double>(image.pixels.size());
}

}  // namespace

std::string TakeLooks(const app::StartOptions& start, int count, bool onlyBoss, const std::filesystem::path& folder) {
  std::string told;
  double sum = 0;
  for (int seed = 1, taken = 0; taken < count; ++seed) {
    PlayedGame game({.offscreen = true, .seed = seed, .start = start});
    game.OwnDungeon().IsBossFight = onlyBoss;
    game.EnterLocation();
    ScriptedPlayer player;
    const double pause = onlyBoss ? betweenBlows : between;
    double next = engine::Time::Now() + pause;
    while (PlayedGame::State() == "GameState" && taken < count) {
      player.Play();
      game.Frame();
      if (engine::Time::Now() < next) continue;
      // Counts from the planned time, not from now, so that small delays don't add up.
      next += pause;
      const std::string name = fmt::format("{}_{:02}", start.dungeon.value_or(0), ++taken);
      game.SavePicture(absolute(folder) / name);
      // SavePicture is given the name without an ending, but the file ends in .png.
      const double share = ShareNearlyBlack(folder / (name + ".png"));
      sum += share;
      told += fmt::format("\n  {} {:>4.1f} %  {}", name, 100 * share,
                          app::App::Game().Player()->CurrentRoom()->Owner().Name());
    }
  }
  return fmt::format("dungeon {}: {:.1f} % nearly black{}", start.dungeon.value_or(0), 100 * sum / count, told);
}

}  // namespace runs
