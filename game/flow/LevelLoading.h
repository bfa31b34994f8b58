#pragma once
#include <memory>

#include "game/level/pools/LocationLoader.h"
#include "game/loading/LoadableScene.h"

namespace app {
class Game;
}
namespace level {
class Level;
}

// A location is a place where the hero fights: one of the dungeons, or that of a special fight such as a floor of the
// tower. To fight there, it has to be loaded. The scene with its rooms is called a level. A run lasts from loading a
// location until the player leaves it for good.
namespace flow {

// Loads the location of the next run. Returns immediately. The loading screen is shown until
// `LocationLoadingComplete` is sent.
void LoadLocation();

// Removes everything left over from the current run. The hero gets the loot that is still there, and a fresh body
// without wounds or buffs.
void EndRun();
void CollectLoot();  // only the loot: gives the hero what is still in the dungeon

void CancelLoading();  // call it before all scenes are replaced

// Does the loading. A location has two parts, which are replaced together:
// - its content, that is the templates of its rooms, objects and monsters: see `level::LocationLoader`
// - the scene with the level, which builds the rooms from this content
class LevelLoading {
 public:
  explicit LevelLoading(app::Game& game);
  void Start(const std::shared_ptr<loading::ModuleLoadingQueue>& newQueue);  // fills the queue and runs it
  void Cancel();

 private:
  void AddContent();
  void AddScene();
  void InitLevel();

  app::Game& game;
  std::shared_ptr<loading::ModuleLoadingQueue> queue;  // null before the first location
  level::LocationLoader content;
  std::shared_ptr<loading::LoadableSceneOf<level::Level>> scene;
};

}  // namespace flow
