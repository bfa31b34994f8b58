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

namespace {

// He has what a player has who got there by himself, and comes back the next day: what waited was meant for a beginner.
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

}  // namespace

std::string PlayEvening(int seed, double hours, int level) {
  const auto hero = seed % 2 ? config::PlayerClass::Dwarf : config::PlayerClass::Drow;
  const bool isAsked = level == 1 && hero == config::PlayerClass::Dwarf;  // the first of the choice
  PlayedGame game({.offscreen = true, .seed = seed, .start = {.hero = isAsked ? std::nullopt : std::optional(hero)}});
  if (level > 1) Reach(game, level);
  CuriousPlayer player(game);
  Pace pace;
  player.OnFrame = [&] { pace.Look(); };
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
