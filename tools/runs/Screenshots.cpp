/*
 * Plays one seeded run after another with a bot until enough pictures are saved, and measures how
 * dark each of them is. Every seed gets a new GameDriver; a run that ends early hands over to the
 * next seed, while the number of the picture counts on. The average at the top of the report
 * covers the pictures of all these runs.
 */
#include "tools/runs/Screenshots.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/device/Image.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/world/rooms/Room.h"
#include "tests/bots/FightingBot.h"
#include "tests/bots/GameDriver.h"

namespace runs {

namespace {

constexpr double interval = 31, bossInterval = 3;  // seconds

double DarkFraction(const std::filesystem::path& file) {
  constexpr double nearlyBlack = 45;  // of 255
  const auto isDark = [](uint32_t pixel) {
    const auto channel = [pixel](int shift) { return static_cast<double>(pixel >> shift & 0xFF); };
    // Weighs red, green and blue by how bright they look. Red is in the lowest byte; the highest
    // byte is ignored. A grey of 40 counts as dark, and so does pure blue, with 0.0722 * 255 = 18.
    return 0.2126 * channel(0) + 0.7152 * channel(8) + 0.0722 * channel(16) < nearlyBlack;
  };
  const engine::Image image = engine::Image::ReadPng(file);
  return static_cast<double>(std::ranges::count_if(image.pixels, isDark)) / static_cast<double>(image.pixels.size());
}

}  // namespace

std::string TakeScreenshots(const app::StartOptions& start, int count, bool onlyBoss,
                            const std::filesystem::path& folder) {
  std::string report;
  double sum = 0;
  for (int seed = 1, taken = 0; taken < count; ++seed) {
    GameDriver game({.offscreen = true, .seed = seed, .start = start});
    game.CustomDungeon().isBossFight = onlyBoss;
    game.EnterLocation();
    FightingBot bot;
    const double pause = onlyBoss ? bossInterval : interval;
    double next = engine::Time::Now() + pause;
    while (GameDriver::State() == "GameState" && taken < count) {
      bot.Update();
      game.Frame();
      if (engine::Time::Now() < next) continue;
      // Adds to the planned time, not to the current one, so a late frame doesn't delay all later
      // pictures.
      next += pause;
      const std::string name = fmt::format("{}_{:02}", start.dungeon.value_or(0), ++taken);
      game.TakeScreenshot(absolute(folder) / name);
      const double darkness = DarkFraction(folder / (name + ".png"));
      sum += darkness;
      report += fmt::format("\n  {} {:>4.1f} %  {}", name, 100 * darkness,
                            app::Session<creatures::HeroBody>().CurrentRoom()->Owner().Name());
    }
  }
  return fmt::format("dungeon {}: {:.1f} % nearly black{}", start.dungeon.value_or(0), 100 * sum / count, report);
}

}  // namespace runs
