#pragma once
#include <optional>

#include "game/loading/LoadableScene.h"
#include "game/loading/ModuleLoadingQueue.h"
#include "game/world/pools/LocationLocalPool.h"
#include "game/world/pools/MonstersLocalPool.h"

namespace world {

// Queues what brings in the content of a location, and what takes the last one's away. That stays until then, however
// the run has ended.
class LocationLoader {
 public:
  LocationLoader(assets::ResourceManager& resources, engine::Random& gameRnd)
      : resources(resources), gameRnd(gameRnd) {}

  // Where no monsters are wanted there is no pool of them.
  void Load(const config::DungeonLocation& location, std::optional<MonstersWanted> monsters = {});
  const std::shared_ptr<loading::ModuleLoadingQueue>& Queue() const { return queue; }  // new with each load

  LocationLocalPool& GetLocationLocalPool() const;  // an error while it is not there
  MonstersLocalPool* GetMonstersLocalPool() const;  // none while it is not there

 private:
  void AddLocation(const config::DungeonLocation& location);
  void AddMonsters(MonstersWanted monsters);

  assets::ResourceManager& resources;
  engine::Random& gameRnd;
  std::shared_ptr<loading::ModuleLoadingQueue> queue;
  std::shared_ptr<loading::LoadableSceneOf<LocationLocalPool>> locationModule;
  std::shared_ptr<loading::LoadableSceneOf<MonstersLocalPool>> monstersModule;
};

}  // namespace world
