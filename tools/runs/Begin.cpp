/*
 * Runs frames until the game is in its location, and for a peaceful run swaps in a dungeon without
 * monsters once the game exists.
 */
#include "tools/runs/Begin.h"

#include "engine/input/Application.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/config/StuffStorage.h"

namespace runs {

namespace {

void TakeMonstersAway() {
  // Dungeons count from 1, the storage from 0; without a choice it is the first.
  const int dungeon = app::App::Start().dungeon.value_or(1) - 1;
  // A copy, so that the dungeon in the storage keeps its monsters.
  auto peaceful =
      std::make_shared<config::DungeonLocation>(app::App::Service<config::StuffStorage>().Dungeons.At(dungeon));
  peaceful->MonsterSignatures.clear();
  app::App::Game().CustomLocation = peaceful;
}

}  // namespace

void Begin(Program& game, bool isPeaceful) {
  while (!app::App::HasGame() || !app::App::Game().IsInLocation) {
    if (game.IsOver()) throw std::runtime_error("The dungeon did not load: " + engine::Application::Failure());
    game.Frame();
    if (isPeaceful && app::App::HasGame() && !app::App::Game().CustomLocation) TakeMonstersAway();
  }
}

}  // namespace runs
