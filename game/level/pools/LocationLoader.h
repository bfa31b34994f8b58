#pragma once
#include <optional>

#include "game/level/pools/LocationLocalPool.h"
#include "game/level/pools/MonstersLocalPool.h"
#include "game/loading/LoadableScene.h"
#include "game/loading/ModuleLoadingQueue.h"

namespace level {

// Loads the content of a location: its rooms, items and monsters. They are in two scenes, one for the location and one
// for the monsters. Each scene contains a pool, which provides copies of them during the run.
//
// The content stays loaded until the next location is loaded, however the run ended.
class LocationLoader {
 public:
  LocationLoader(assets::ResourceManager& resources, engine::Random& gameRnd)
      : resources(resources), gameRnd(gameRnd) {}

  // Creates a queue that removes the old scenes, then loads the new ones and fills their pools. The caller runs it.
  // Without `monsters`, there is no scene for them.
  std::shared_ptr<loading::ModuleLoadingQueue> MakeQueue(const config::DungeonLocation& location,
                                                         std::optional<MonstersToLoad> monsters = {});

  LocationLocalPool& GetLocationLocalPool() const;  // throws if it isn't loaded
  MonstersLocalPool* GetMonstersLocalPool() const;  // null if it isn't loaded

 private:
  void AddLocation(loading::ModuleLoadingQueue& queue, const config::DungeonLocation& location);
  void AddMonsters(loading::ModuleLoadingQueue& queue, MonstersToLoad monsters);

  assets::ResourceManager& resources;
  engine::Random& gameRnd;
  std::shared_ptr<loading::LoadableSceneOf<LocationLocalPool>> locationScene;
  std::shared_ptr<loading::LoadableSceneOf<MonstersLocalPool>> monstersScene;  // null if there are no monsters
};

}  // namespace level
