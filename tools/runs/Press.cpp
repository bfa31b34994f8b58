/*
 * Prepares a game at the given level, language and window size, lets a bot press everything, and
 * throws the report if it found faults.
 */
#include "tools/runs/Press.h"

#include <fmt/format.h>

#include "engine/render/device/Screen.h"
#include "game/app/App.h"
#include "game/presentation/texts/Localisation.h"
#include "tests/bots/ClickEverythingBot.h"

std::string runs::PressAll(int level, const std::string& language, engine::Vector2 window) {
  GameDriver game({.offscreen = true, .seed = 1});
  game.LevelUpTo(level);
  game.EnterHall();
  app::App::Service<presentation::Localisation>().ChangeLanguage(language);
  engine::Screen::Resize(window);

  // Part of each screenshot's path, so that different levels, languages and sizes don't overwrite
  // each other's pictures.
  const std::string title = fmt::format("{} {} {}x{}", level, language, window.x, window.y);
  ClickEverythingBot bot(game);
  bot.onNewScreen = [&](const std::string& screen) {
    // A failed screenshot becomes a fault, so that the bot can go on with the other screens.
    try {
      game.TakeScreenshot(fmt::format("press/{}/{}", title, screen));
    } catch (const std::exception& error) {
      bot.faults.insert(error.what());
    }
  };
  bot.PressAll();
  const std::string report = title + ": " + bot.Report();
  if (!bot.faults.empty()) throw std::runtime_error(report);
  return report;
}
