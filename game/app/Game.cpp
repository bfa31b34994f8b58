#include "game/app/Game.h"

#include "engine/core/Time.h"
#include "game/app/App.h"

namespace app {

void Game::Init() {
  App::SetGame(*this);
  Seed(engine::Random::Shared().Next());
}

void Game::Seed(int seed) {
  worldSeed = seed;
  gameRnd = engine::Random(seed);
  worldRnd = engine::Random(seed);
}

// The time scale isn't quite zero, so that divisions by the elapsed time keep working.
void Game::PauseIngame() {
  engine::Time::SetScale(1e-6f);
}

void Game::UnpauseIngame() {
  engine::Time::SetScale(1);
}

}  // namespace app
