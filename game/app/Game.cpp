#include "game/app/Game.h"

#include "engine/core/Time.h"
#include "game/app/App.h"

namespace app {

void Game::Init() {
  App::SetGame(*this);
  Seed(engine::Random::Engine().Next());
}

void Game::Seed(int seed) {
  worldSeed = seed;
  GameRnd = engine::Random(seed);
  WorldRnd = engine::Random(seed);
}

// It stands in the tables, which outlive the session.
void Game::SetDungeon(const config::DungeonLocation& value) {
  dungeon = {std::shared_ptr<void>(), &value};
}

// Not quite to a stop: what divides by the time that has passed goes on working.
void Game::PauseIngame() {
  engine::Time::SetScale(1e-6f);
}

void Game::UnpauseIngame() {
  engine::Time::SetScale(1);
}

}  // namespace app
