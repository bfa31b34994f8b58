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

// The hero's way into his locations. The scene of the last one goes with the next load.
class LevelLoading {
 public:
  explicit LevelLoading(app::Game& game);
  void Load(const std::shared_ptr<loading::ModuleLoadingQueue>& queue);
  void Cancel();  // the load that is under way

 private:
  void InitLevel();

  app::Game& game;
  world::LocationLoader loader;
  std::shared_ptr<loading::ModuleLoadingQueue> current;
  std::shared_ptr<loading::LoadableSceneOf<world::Level>> scene;
};

void LoadLocation();
void UnloadLevel();  // all that the run left; the hero is made anew
void CollectLoot();  // what still lies in the dungeon is the hero's
void CancelLoad();   // of a location, when everything is about to be replaced

void InitPlayer();     // the selected hero, inactive until a level spawns him
void InitCompanion();  // the one before is gone

}  // namespace flow
