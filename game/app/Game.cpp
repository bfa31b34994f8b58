#include "game/app/Game.h"

#include "game/app/App.h"
#include "game/creatures/Player.h"
#include "game/world/Level.h"

namespace app {

void Game::Init() {
  Seed(engine::Random::Engine().Next());
  App::SetGame(*this);
}

void Game::Seed(int seed) {
  worldSeed = seed;
  GameRnd = engine::Random(seed);
  WorldRnd = engine::Random(seed);
}

void Game::SetLevel(world::Level* value) {
  level = value;
}

void Game::SetPlayer(creatures::Player* value) {
  if (player == value) return;
  player = value;
  OnPlayerChanged.Raise();
}

}  // namespace app
