#pragma once
#include <optional>

#include "game/loading/LoadableScene.h"
#include "game/loading/ModuleLoadingQueue.h"
#include "game/world/pools/LocationLocalPool.h"
#include "game/world/pools/MonstersLocalPool.h"

namespace world {

// Fills a loading queue that unloads the content of the previous location and loads the next one. Content stays loaded
// until the next load, however the run ended.
class LocationLoader {
 public:
  LocationLoader(assets::ResourceManager& resources, engine::Random& gameRnd)
      : resources(resources), gameRnd(gameRnd) {}

  // Without `monsters`, there is no monster pool.
  void Load(const config::DungeonLocation& location, std::optional<MonstersToLoad> monsters = {});
  const std::shared_ptr<loading::ModuleLoadingQueue>& Queue() const { return queue; }  // each load creates a new one

  LocationLocalPool& GetLocationLocalPool() const;  // throws if it isn't loaded
  MonstersLocalPool* GetMonstersLocalPool() const;  // null if it isn't loaded

 private:
  void AddLocation(const config::DungeonLocation& location);
  void AddMonsters(MonstersToLoad monsters);

  assets::ResourceManager& resources;
  engine::Random& gameRnd;
  std::shared_ptr<loading::ModuleLoadingQueue> queue;
  std::shared_ptr<loading::LoadableSceneOf<LocationLocalPool>> locationModule;
  std::shared_ptr<loading::LoadableSceneOf<MonstersLocalPool>> monstersModule;
};

}  // namespace world
