#pragma once
#include <memory>

#include "game/loading/LoadableScene.h"
#include "game/world/pools/LocationLoader.h"

namespace app {
class Game;
}
namespace world {
class Level;
}

namespace flow {

// Loads the hero's locations. Each load also unloads the scene of the previous location.
class LevelLoading {
 public:
  explicit LevelLoading(app::Game& game);
  void Load(const std::shared_ptr<loading::ModuleLoadingQueue>& queue);
  void Cancel();  // the current load

 private:
  void InitLevel();

  app::Game& game;
  world::LocationLoader loader;
  std::shared_ptr<loading::ModuleLoadingQueue> current;
  std::shared_ptr<loading::LoadableSceneOf<world::Level>> scene;
};

void LoadLocation();
void UnloadLevel();  // removes everything left over from the run and recreates the hero
void CollectLoot();  // gives the hero all loot that is still in the dungeon
void CancelLoad();   // call it before all scenes are replaced

void InitPlayer();     // creates the selected hero, inactive until a level spawns them
void InitCompanion();  // replaces the previous one

}  // namespace flow
