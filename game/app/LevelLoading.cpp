/*
 * Loads the level for the current location, as a series of modules in the queue that the loading
 * screen shows. LoadLevel sets up loot and monster parameters at once, then queues the assets, the
 * removal of an old level scene, the new scene and a final action. That action, InitLevel,
 * connects the loaded parts and sends the event that ends LocationLoadingState. It reads the
 * location again, so the location must stay the same until the queue is done.
 */
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/GameStates.h"
#include "game/assets/LocationLoader.h"
#include "game/assets/ResourceManager.h"
#include "game/config/CreatureFactory.h"
#include "game/config/StuffManager.h"
#include "game/config/StuffStorage.h"
#include "game/model/Balance.h"
#include "game/model/Data2.h"
#include "game/presentation/MusicManager.h"
#include "game/presentation/SoundHandlerLoader.h"
#include "game/world/Level.h"

namespace app {

namespace {

// Gives nullopt for a location without monster signatures. Otherwise the signatures are clamped
// first, and the counts are then taken from the same StuffManager.
std::optional<assets::MonstersWanted> WantedMonsters(const config::DungeonLocation& location) {
  if (location.MonsterSignatures.empty()) return {};
  const config::StuffManager stuff(App::StuffStorage());
  assets::MonstersWanted wanted{stuff.ClampMonsterSignatures(location.MonsterSignatures)};
  for (const auto& [type, count] : stuff.GetMonstersCounts()) wanted.counts[type] = count;
  return wanted;
}

}  // namespace

void Game::LoadLevel(const std::shared_ptr<ModuleLoadingQueue>& queue) {
  const config::DungeonLocation* location = Location();
  if (!location) {
    const int last = static_cast<int>(App::StuffStorage().Dungeons.Count());
    throw std::runtime_error(
        fmt::format("Location not set. There is no dungeon {}; the last is {}", dungeon + 1, last));
  }
  // Made on the first load and used again for later ones.
  if (!loader) loader = std::make_unique<assets::LocationLoader>(App::ResourceManager(), GameRnd);
  // The lower level counts: in a location of level 30, a hero of level 12 gets loot of level 12.
  Balance().LootManager.SetLevel(std::min(location->Level, App::Data().Player().GetSelectedCharacter().Level()));
  CreatureFactory().InitMonsterParametersMasterCopies(*location);
  loader->Load(*location, WantedMonsters(*location));
  loader->Queue()->SetLoadingWeight(900);
  queue->AddModule(loader->Queue());
  presentation::MusicManager::StopAllEffects();
  presentation::MusicManager::StopAllMusic();

  // This has to come before locationModule is replaced below, because the removal needs the module
  // of the old scene.
  if (locationModule && locationModule->IsLoaded())
    queue->AddModule(RemovalOf(locationModule, engine::Translate("loading_messages_level")));
  locationModule = std::make_shared<LoadableSceneOf<world::Level>>("MineshaftLikeGame", "Level", 300.0f,
                                                                   engine::Translate("loading_messages_location"));
  // InitLevel relies on this: Level() is the new level only after the applier has run.
  LoadableSceneApplier::AddApplier<world::Level>(locationModule, [this](world::Level& loaded) { SetLevel(&loaded); });
  queue->AddModule(locationModule);

  const auto levelModule = std::make_shared<ActionModule>(300.0f, engine::Translate("loading_messages_level"));
  // Put off until the queue gets there, since neither the scene nor the loaded pools can be used
  // yet.
  levelModule->AddAction([this] { InitLevel(); });
  queue->AddModule(levelModule);
  queue->LoadModule();
}

void Game::InitLevel() {
  App::SoundLoader().LoadLevelSoundHandler(Location()->LevelClass);
  // The pools are set before Level::Init, which is handed this resource manager.
  App::ResourceManager().SetLocationLocalPool(&loader->GetLocationLocalPool());
  App::ResourceManager().SetMonstersLocalPool(loader->GetMonstersLocalPool());
  Level()->Init({*this, App::ResourceManager(), App::StuffStorage(), App::Tutorial(), App::Sound()});
  // Set before the event, because the event changes the state right away, and GameState is entered
  // within that call.
  IsInLocation = true;
  App::FSM().Event(LocationLoadingState::ON_LOCATION_LOADING_COMPLETE);
}

}  // namespace app
