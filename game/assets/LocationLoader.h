#pragma once
#include <optional>

#include "game/assets/LocationLocalPool.h"
#include "game/assets/MonstersLocalPool.h"
#include "game/loading/LoadableScene.h"
#include "game/loading/ModuleLoadingQueue.h"

namespace assets {

// Queues what brings in the content of a location, and what takes the last one's away. That stays until then, however
// the run has ended.
class LocationLoader {
 public:
  LocationLoader(ResourceManager& resources, engine::Random& gameRnd) : resources(resources), gameRnd(gameRnd) {}

  // Where no monsters are wanted there is no pool of them.
  void Load(const config::DungeonLocation& location, std::optional<MonstersWanted> monsters = {});
  const std::shared_ptr<loading::ModuleLoadingQueue>& Queue() const { return queue; }  // new with each load

  assets::LocationLocalPool& GetLocationLocalPool() const;  // an error while it is not there
  assets::MonstersLocalPool* GetMonstersLocalPool() const;  // none while it is not there

 private:
  void AddLocation(const config::DungeonLocation& location);
  void AddMonsters(MonstersWanted monsters);

  ResourceManager& resources;
  engine::Random& gameRnd;
  std::shared_ptr<loading::ModuleLoadingQueue> queue;
  std::shared_ptr<loading::LoadableSceneOf<assets::LocationLocalPool>> locationModule;
  std::shared_ptr<loading::LoadableSceneOf<assets::MonstersLocalPool>> monstersModule;
};

}  // namespace assets
