#pragma once
#include <memory>

#include "game/loading/LoadableScene.h"
#include "game/loading/ModuleLoadingQueue.h"

namespace app {
class Game;
}
namespace config {
struct DungeonLocation;
}
namespace level {
class RoomsResourcePool;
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

// Does the loading. Each location gets a new scene, with pools for its rooms, items and monsters, and with a level.
// First, the pools are filled. Then the level becomes active, and builds its first rooms.
class LevelLoading {
 public:
  explicit LevelLoading(app::Game& game) : game(game) {}
  void Start(const std::shared_ptr<loading::ModuleLoadingQueue>& newQueue);  // fills the queue and runs it
  void Cancel();

 private:
  void ReplaceScene();
  void FillPools(const config::DungeonLocation& location);
  template <class Pool>
  void Fill(const char* message, std::function<engine::Routine(Pool&)> load);
  void InitLevel();

  app::Game& game;
  std::shared_ptr<loading::ModuleLoadingQueue> queue;  // null before the first location
  std::shared_ptr<loading::LoadableSceneOf<level::RoomsResourcePool>> scene;
};

}  // namespace flow
