#include "tools/runs/Evening.h"

#include <fmt/format.h>

#include "game/app/App.h"
#include "game/config/StuffStorage.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/account/TypicalHero.h"
#include "tests/support/CuriousPlayer.h"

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
  PlayedGame game({.offscreen = true, .seed = seed, .start = {.hero = level > 1 ? std::optional(hero) : std::nullopt}});
  if (level > 1) Reach(game, level);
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
