#include "tools/runs/Evening.h"

#include <fmt/format.h>

#include "game/app/App.h"
#include "game/config/StuffStorage.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/account/TypicalHero.h"
#include "tests/support/CuriousPlayer.h"
#include "tools/runs/Pace.h"

namespace runs {

void Reach(PlayedGame& game, int level) {
  game.EnterLocation();
  model::Character& hero = app::App::Data().Hero();
  const auto& stuff = app::App::Service<config::StuffStorage>();
  model::MakeTypicalHero(hero, level, stuff);
  while (stuff.Dungeons.At(hero.AvailableLocation() + 1).Level < level)
    hero.SetCurrentLocation(hero.AvailableLocation() + 1);
  game.SetDate(hero.Context().clock.Time() + std::chrono::days(1));
  game.StartAgain();
}

std::string PlayEvening(int seed, double hours, int level) {
  const auto hero = seed % 2 ? config::PlayerClass::Dwarf : config::PlayerClass::Drow;
  PlayedGame game({.offscreen = true, .seed = seed, .start = {.hero = hero}});
  if (level > 1) Reach(game, level);
  CuriousPlayer player(game, seed);
  Pace pace;
  game.OnFrame = [&] { pace.Look(); };
  std::string faults;
  const auto look = [&](const auto& draw) {
    try {
      draw();
    } catch (const std::exception& error) {
      faults += fmt::format("\n  {}", error.what());
    }
  };
  player.OnNewWindow = [&](const std::string& window) {
    look([&] { game.TakePicture(fmt::format("evening_{}_{}", seed, window)); });
  };
  player.OnLook = [&] { look([&] { game.SavePicture(fmt::format("evening_{}_{:05.0f}", seed, player.Seconds())); }); };
  player.Play(hours);
  return player.Report() + pace.Table() + faults;
}

}  // namespace runs
