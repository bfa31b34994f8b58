#include "tools/runs/Press.h"

#include <fmt/format.h>

#include "engine/render/device/Screen.h"
#include "game/app/App.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "tests/support/ThoroughPlayer.h"

std::string runs::PressAll(int level, const std::string& language, engine::Vector2 window) {
  PlayedGame game({.offscreen = true, .seed = 1});
  game.Reach(level);
  game.EnterHall();
  app::App::Service<presentation::LocalizationModel>().ChangeLanguage(language);
  engine::Screen::Resize(window);

  const std::string who = fmt::format("{} {} {}x{}", level, language, window.x, window.y);
  ThoroughPlayer player(game);
  player.OnNewPlace = [&](const std::string& place) {
    try {
      game.SavePicture(fmt::format("press/{}/{}", who, place));
    } catch (const std::exception& error) {
      player.Faults.insert(error.what());
    }
  };
  player.PressAll();
  const std::string report = who + ": " + player.Report();
  if (!player.Faults.empty()) throw std::runtime_error(report);
  return report;
}
