#pragma once
#include "game/app/LoadableScene.h"
#include "game/app/ModuleLoadingQueue.h"
#include "game/assets/LocationLocalPool.h"

namespace config {
struct DungeonLocation;
}

namespace assets {

// Queues what brings in the content of a location, and what takes the last one's away. That stays until then, however
// the run has ended.
class LocationLoader {
 public:
  LocationLoader(ResourceManager& resources, engine::Random& gameRnd) : resources(resources), gameRnd(gameRnd) {}

  void Load(const config::DungeonLocation& location);
  const std::shared_ptr<app::ModuleLoadingQueue>& Queue() const { return queue; }  // new with each load

  assets::LocationLocalPool& GetLocationLocalPool() const;  // an error while it is not there

 private:
  using LocationModule = app::LoadableSceneOf<assets::LocationLocalPool>;
  using Step = engine::Routine (assets::LocationLocalPool::*)();

  void AddLocationStep(const char* message, Step step);

  ResourceManager& resources;
  engine::Random& gameRnd;
  std::shared_ptr<app::ModuleLoadingQueue> queue;
  std::shared_ptr<LocationModule> locationModule;
};

}  // namespace assets
