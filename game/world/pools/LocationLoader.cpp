/*
 * Queues what it takes to swap one location for the next: the removal of the old scenes, then a
 * scene with the rooms and items, then perhaps one with monsters. Each new scene is followed by
 * the steps that fill its pool, which need the scene's object, so the order in the queue matters.
 * The two module members outlive the load: the getters reach the pools through them, and the next
 * load uses them to find what to unload.
 */
#include "game/world/pools/LocationLoader.h"

#include "engine/data/Localisation.h"

namespace world {

using engine::Translate;

namespace {

// A location adds one scene and four steps, so 500 in total; monsters add a scene and two steps,
// which makes 800.
constexpr float stepWeight = 100;

template <class Pool>
using SceneOf = std::shared_ptr<loading::LoadableSceneOf<Pool>>;

template <class Pool>
SceneOf<Pool> AddScene(loading::ModuleLoadingQueue& queue, std::string name, const char* message,
                       std::function<void(Pool&)> prepare) {
  const auto scene =
      std::make_shared<loading::LoadableSceneOf<Pool>>(std::move(name), "LocalPool", stepWeight, Translate(message));
  loading::LoadableSceneApplier::AddApplier(scene, std::move(prepare));
  queue.AddModule(scene);
  return scene;
}

template <class Pool>
void AddStep(loading::ModuleLoadingQueue& queue, const SceneOf<Pool>& scene, const char* message,
             engine::Routine (Pool::*step)()) {
  // The object is looked up when the step runs, because the scene is only queued at this point.
  // The captured pointer keeps the scene alive until then.
  queue.AddModule(std::make_shared<loading::RoutineModule>(
      stepWeight, Translate(message), [scene, step] { return std::invoke(step, *scene->Object()); }));
}

void AddRemoval(loading::ModuleLoadingQueue& queue, const std::shared_ptr<loading::LoadableScene>& scene,
                const char* message) {
  // There is no scene before the first load, and one that never finished loading has nothing to
  // unload.
  if (scene && scene->IsLoaded()) queue.AddModule(loading::MakeUnloadModule(scene, Translate(message)));
}

}  // namespace

void LocationLoader::Load(const config::DungeonLocation& location, std::optional<MonstersToLoad> monsters) {
  queue = std::make_shared<loading::ModuleLoadingQueue>();
  // The removals must be queued while the members still point to the old scenes.
  AddRemoval(*queue, monstersModule, "loading_messages_monsters");
  AddRemoval(*queue, locationModule, "loading_messages_resources");
  AddLocation(location);
  // Without this, a load without monsters would leave GetMonstersLocalPool asking the previous
  // location's scene.
  monstersModule = nullptr;
  if (monsters) AddMonsters(std::move(*monsters));
}

void LocationLoader::AddLocation(const config::DungeonLocation& location) {
  // Captured by value below, since this local is gone when the scene is prepared. The references
  // in it must stay valid until then.
  const LocationContext context{resources, gameRnd, location.LevelLayout == config::LevelLayout::ArenaRoom};
  locationModule = AddScene<LocationLocalPool>(*queue, std::string(engine::NameOf(location.LevelClass)) + "Scene",
                                               "loading_messages_rooms", [context](auto& pool) { pool.Init(context); });
  AddStep(*queue, locationModule, "loading_messages_rooms", &LocationLocalPool::LoadRoomsResourceHolder);
  AddStep(*queue, locationModule, "loading_messages_rooms", &LocationLocalPool::LoadRoomsResourcePool);
  AddStep(*queue, locationModule, "loading_messages_items", &LocationLocalPool::LoadItemsResourceHolder);
  AddStep(*queue, locationModule, "loading_messages_items", &LocationLocalPool::LoadItemsResourcePool);
}

void LocationLoader::AddMonsters(MonstersToLoad monsters) {
  const LocationContext context{resources, gameRnd};
  monstersModule = AddScene<MonstersLocalPool>(*queue, "MonstersScene", "loading_messages_monsters",
                                               [context, monsters](auto& pool) { pool.Init(context, monsters); });
  AddStep(*queue, monstersModule, "loading_messages_monsters", &MonstersLocalPool::LoadMonstersResourceHolder);
  AddStep(*queue, monstersModule, "loading_messages_monsters", &MonstersLocalPool::LoadMonstersResourcePool);
}

// This only checks that the scene's object exists, not that the steps which fill the pool have
// run.
LocationLocalPool& LocationLoader::GetLocationLocalPool() const {
  const auto pool = locationModule ? locationModule->Object() : nullptr;
  if (pool) return *pool;
  throw engine::MissingObject("Location loading not complete. LocationLocalPool is null");
}

MonstersLocalPool* LocationLoader::GetMonstersLocalPool() const {
  return monstersModule ? monstersModule->Object().Get() : nullptr;
}

}  // namespace world
