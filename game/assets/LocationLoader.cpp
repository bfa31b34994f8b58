/*
 * Builds a fresh queue for each location: first the removal of the previous scene, if it was
 * loaded, then the new scene, then four steps that fill its pool. Load only queues this work. The
 * pool exists once the scene module has its object, and everything that needs it goes through
 * GetLocationLocalPool.
 */
#include "game/assets/LocationLoader.h"

#include "engine/data/Localisation.h"
#include "game/config/Locations.h"

namespace assets {

namespace {

constexpr float stepWeight = 100;
std::string SceneOf(config::LevelClass levelClass) {
  return std::string(engine::NameOf(levelClass)) + "Scene";
}

}  // namespace

void LocationLoader::Load(const config::DungeonLocation& location) {
  queue = std::make_shared<app::ModuleLoadingQueue>();
  // The removal has to be queued before `locationModule` is replaced below, while it still refers
  // to the old scene.
  if (locationModule && locationModule->IsLoaded())
    queue->AddModule(app::RemovalOf(locationModule, engine::Translate("loading_messages_resources")));

  locationModule = std::make_shared<LocationModule>(SceneOf(location.LevelClass), "LocalPool", stepWeight,
                                                    engine::Translate("loading_messages_rooms"));
  // The cast gives null for any other kind of location, which becomes false.
  const bool isArena = dynamic_cast<const config::ArenaLocation*>(&location);
  // The callback keeps `this`, so the loader must outlive the queue's work.
  app::LoadableSceneApplier::AddApplier<LocationLocalPool>(locationModule, [this, isArena](LocationLocalPool& pool) {
    pool.Init({resources, gameRnd, isArena});
  });
  queue->AddModule(locationModule);
  // Rooms come before things, and each holder before the pool of the same kind, as
  // LocationLocalPool requires.
  AddLocationStep("loading_messages_rooms", &LocationLocalPool::LoadRoomsResourceHolder);
  AddLocationStep("loading_messages_rooms", &LocationLocalPool::LoadRoomsResourcePool);
  AddLocationStep("loading_messages_items", &LocationLocalPool::LoadItemsResourceHolder);
  AddLocationStep("loading_messages_items", &LocationLocalPool::LoadItemsResourcePool);
}

void LocationLoader::AddLocationStep(const char* message, Step step) {
  // The pool is looked up when the step runs, because it doesn't exist yet when the step is
  // queued.
  queue->AddModule(std::make_shared<app::RoutineModule>(stepWeight, engine::Translate(message),
                                                        [this, step] { return (GetLocationLocalPool().*step)(); }));
}

LocationLocalPool& LocationLoader::GetLocationLocalPool() const {
  const auto pool = locationModule ? locationModule->Object() : nullptr;
  if (pool) return *pool;
  throw engine::MissingObject("Location loading not complete. LocationLocalPool is null");
}

}  // namespace assets
