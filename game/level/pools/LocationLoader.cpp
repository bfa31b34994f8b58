/*
 * Turns a location into a queue of loading steps and gives access to the pools that those steps
 * bring in. Building the queue loads nothing: it replaces the two scene members at once, while the
 * pools appear only as the caller runs the queue. The steps and the loader share the scene
 * objects, so a getter sees a pool as soon as its scene has it. A pool can therefore be reachable
 * before its later steps have filled it.
 */
#include "game/level/pools/LocationLoader.h"

#include "engine/data/Localisation.h"

namespace level {

using engine::Translate;

namespace {

// Scene loads and pool steps all get this weight. With monsters there are five of them, 500 in
// total; without, three, so 300.
constexpr float stepWeight = 100;

template <class Pool>
using SceneOf = std::shared_ptr<loading::LoadableSceneOf<Pool>>;

// Adds a step that loads a scene. As soon as its pool is there, `prepare` is called with it.
template <class Pool>
SceneOf<Pool> AddScene(loading::ModuleLoadingQueue& queue, std::string name, const char* message,
                       std::function<void(Pool&)> prepare) {
  // The queue and the caller share this scene, so the caller can find the pool through it later.
  const auto scene =
      std::make_shared<loading::LoadableSceneOf<Pool>>(std::move(name), "LocalPool", stepWeight, Translate(message));
  // Set before the scene is queued, so that the pool has its context before any step added by
  // `AddStep` uses it.
  scene->WhenFound(std::move(prepare));
  queue.AddModule(scene);
  return scene;
}

// Adds a step that calls a function of the scene's pool.
template <class Pool>
void AddStep(loading::ModuleLoadingQueue& queue, const SceneOf<Pool>& scene, const char* message,
             engine::Routine (Pool::*step)()) {
  // The pool doesn't exist yet when the step is added, so the lambda keeps the scene and asks for
  // its object only when the step runs.
  queue.AddModule(std::make_shared<loading::RoutineModule>(
      stepWeight, Translate(message), [scene, step] { return std::invoke(step, *scene->Object()); }));
}

// Adds a step that removes a scene, if it is loaded.
void AddRemoval(loading::ModuleLoadingQueue& queue, const std::shared_ptr<loading::LoadableScene>& scene,
                const char* message) {
  // Whether the scene is loaded is checked while the queue is being built, not when the queue
  // runs.
  if (scene && scene->IsLoaded()) queue.AddModule(loading::MakeUnloadModule(scene, Translate(message)));
}

}  // namespace

std::shared_ptr<loading::ModuleLoadingQueue> LocationLoader::MakeQueue(const config::DungeonLocation& location,
                                                                       std::optional<MonstersToLoad> monsters) {
  auto queue = std::make_shared<loading::ModuleLoadingQueue>();
  // The removals must be added before the members are cleared, since they need the old scenes.
  // They also come first in the queue, so the old content goes before the new content is loaded.
  AddRemoval(*queue, monstersScene, "loading_messages_monsters");
  AddRemoval(*queue, locationScene, "loading_messages_resources");
  monstersScene = nullptr;
  locationScene = nullptr;

  AddLocation(*queue, location);
  if (monsters) AddMonsters(*queue, std::move(*monsters));
  return queue;
}

void LocationLoader::AddLocation(loading::ModuleLoadingQueue& queue, const config::DungeonLocation& location) {
  // Captured by value below, because `prepare` runs after this method has returned. The context
  // copies the arena flag, so `location` isn't needed by then, but the resource manager and the
  // random generator must still exist.
  const LocationContext context{resources, gameRnd, location.LevelLayout == config::LevelLayout::ArenaRoom};
  locationScene = AddScene<LocationLocalPool>(queue, std::string(engine::NameOf(location.LevelClass)) + "Scene",
                                              "loading_messages_rooms", [context](auto& pool) { pool.Init(context); });
  AddStep(queue, locationScene, "loading_messages_rooms", &LocationLocalPool::LoadRooms);
  AddStep(queue, locationScene, "loading_messages_items", &LocationLocalPool::LoadItems);
}

void LocationLoader::AddMonsters(loading::ModuleLoadingQueue& queue, MonstersToLoad monsters) {
  const LocationContext context{resources, gameRnd};
  monstersScene = AddScene<MonstersLocalPool>(queue, "MonstersScene", "loading_messages_monsters",
                                              [context, monsters](auto& pool) { pool.Init(context, monsters); });
  AddStep(queue, monstersScene, "loading_messages_monsters", &MonstersLocalPool::LoadMonsters);
}

LocationLocalPool& LocationLoader::GetLocationLocalPool() const {
  // There is no scene before the first `MakeQueue`, and a scene without an object until its
  // loading step has run. Both cases throw.
  if (locationScene && locationScene->Object()) return *locationScene->Object();
  throw engine::MissingObject("Location loading not complete. LocationLocalPool is null");
}

MonstersLocalPool* LocationLoader::GetMonstersLocalPool() const {
  // Null can mean that the location has no monsters or that their scene hasn't been loaded yet;
  // callers can't tell which.
  return monstersScene ? monstersScene->Object().Get() : nullptr;
}

}  // namespace level
