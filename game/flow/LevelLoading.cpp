/*
 * Ends the current run and queues the steps that load the hero's current location. `LoadLocation`
 * first calls `EndRun`, and then `AddSteps` adds modules that depend on their order: unload the
 * old scene, load the new one, fill its pools and set up the level. The last step, `InitLevel`,
 * sends the event that loading is complete. The steps run later than the code that adds them, so
 * they look up the scene and the location only when they begin. An exception while the queue is
 * prepared goes to `LoadingWatch`.
 */
#include "game/flow/LevelLoading.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/assets/ResourceManager.h"
#include "game/config/Locations.h"
#include "game/config/StuffManager.h"
#include "game/config/StuffTables.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/navigation/NavData.h"
#include "game/flow/HeroBody.h"
#include "game/flow/LoadingSteps.h"
#include "game/flow/LoadingWatch.h"
#include "game/foundation/StateMachine.h"
#include "game/level/KillReward.h"
#include "game/level/Level.h"
#include "game/level/items/LootableItem.h"
#include "game/level/pools/ItemsResourcePool.h"
#include "game/level/pools/MonstersResourcePool.h"
#include "game/level/pools/RoomsResourcePool.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/LoadableScene.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/payloads/AttackPayloadManager.h"

namespace flow {

using app::App;
using app::Event;
using loading::GlobalLoadingQueue;

namespace {

// Loading a location. Each gets a new scene, with pools for its rooms, items and monsters, and with a level. First, the
// pools are filled. Then the level becomes active, and builds its first rooms.

using LocationScene = loading::LoadableSceneOf<level::RoomsResourcePool>;
// Kept after loading, so that `ReplaceScene` can unload this scene when the next location is
// loaded.
engine::PerWorld<std::shared_ptr<LocationScene>> locationScene;

// Only call this from steps that run after the scene has loaded. Before that, there is no object
// to return.
engine::Object& Location() {
  return (*locationScene)->Object()->Owner();
}

// Sets what the location changes for the hero, their loot and the monsters.
void PrepareFight(const config::DungeonLocation& location) {
  model::Character& hero = App::Data().Hero();
  // A new run starts without scrolls for the portal. Only in the first lessons of the tutorial, the player doesn't have
  // to find any: they get them for experience, which the hero keeps.
  const bool isBeginner = App::Service<app::Gates>().IsOpen(app::Gate::IsUseExpToPortalSlider);
  hero.CurrentScrolls = isBeginner ? level::BeginnerScrolls(hero, location.ScrollsAmount) : 0;

  auto& balance = app::Session<model::Balance>();
  // Removes the reward that the previous fight may have left.
  balance.VictoryReward = {};
  // Loot never exceeds the hero's level: a hero of level 12 in a location of level 20 gets loot of
  // level 12. A hero of level 30 gets level 20 there.
  balance.LootManager.SetLevel(std::min(location.Level, hero.Level()));
}

void ReplaceScene() {
  // The pointer is null before the first location, and the object is missing if the scene hasn't
  // loaded. In both cases, there is nothing to unload.
  const bool hasPrevious = *locationScene && (*locationScene)->Object();
  // This must be queued before the pointer is replaced below, because the module needs the old
  // scene.
  if (hasPrevious)
    GlobalLoadingQueue::AddModule(
        loading::MakeUnloadModule(*locationScene, engine::Translate("loading_messages_resources")));

  *locationScene = std::make_shared<LocationScene>("MineshaftLikeGame", "Location", 300.0f,
                                                   engine::Translate("loading_messages_location"));
  GlobalLoadingQueue::AddModule(*locationScene);
}

// Adds a step that fills a pool. The pool doesn't exist before the scene has loaded.
template <class Pool>
void Fill(const char* message, std::function<engine::Routine(Pool&)> load) {
  // The step begins after `Fill` has returned, so the lambda must own `load`. For the same reason,
  // the callbacks in `FillPools` capture by value.
  const auto begin = [load = std::move(load)] { return load(Location().Need<Pool>()); };
  GlobalLoadingQueue::AddModule(std::make_shared<loading::RoutineModule>(300.0f, engine::Translate(message), begin));
}

void FillPools(const config::DungeonLocation& location) {
  const config::LevelClass theme = location.LevelClass;
  const bool isArena = location.LevelLayout == config::LevelLayout::ArenaRoom;
  Fill<level::RoomsResourcePool>("loading_messages_rooms", [=](auto& rooms) { return rooms.Load(theme, isArena); });
  Fill<level::ItemsResourcePool>("loading_messages_items", [](auto& items) { return items.Load(); });

  const bool hasMonsters = !location.MonsterSignatures.empty();
  // The pool of monsters still exists in the scene and is passed to the level, but nothing is
  // loaded into it.
  if (!hasMonsters) return;
  const config::StuffManager stuff(App::Service<config::StuffTables>());
  const auto signatures = stuff.ClampMonsterSignatures(location.MonsterSignatures);
  const auto counts = stuff.GetMonstersCounts();
  Fill<level::MonstersResourcePool>("loading_messages_monsters",
                                    [=](auto& monsters) { return monsters.Load(signatures, counts); });
}

void InitLevel() {
  app::Game& game = App::Game();
  // Done before `Init` below, which hands the sound handler to the level.
  App::Service<presentation::SoundHandlerLoader>().LoadLevelSoundHandler(game.Location()->LevelClass);
  engine::Object& levelObject = Location().Child("Level");
  levelObject.SetActive(true);
  auto& level = levelObject.Need<level::Level>();
  // The level belongs to its scene, so the services only refer to it. `EndRun` looks it up again
  // to release its rooms.
  game.Services.AddUnowned(level);
  level.Init({.game = game,
              .resources = App::Service<assets::ResourceManager>(),
              .stuff = App::Service<config::StuffTables>(),
              .gates = App::Service<app::Gates>(),
              .sound = App::Service<presentation::SoundHandler>(),
              .rooms = Location().Need<level::RoomsResourcePool>(),
              .items = Location().Need<level::ItemsResourcePool>(),
              .monsters = Location().Need<level::MonstersResourcePool>()});
  // Set before the event, so that whatever reacts to it already finds the hero in the location.
  game.IsInLocation = true;
  App::FSM().Event(Event::LocationLoadingComplete);
}

void AddSteps() {
  app::Game& game = App::Game();
  // Has to come first: the lines below and `InitLevel` get the location from the game.
  game.SetDungeon(App::Service<config::StuffTables>().Dungeons.At(App::Data().Hero().CurrentLocation()));
  PrepareFight(*game.Location());
  presentation::MusicManager::StopAllEffects();
  presentation::MusicManager::StopAllMusic();

  ReplaceScene();
  FillPools(*game.Location());
  GlobalLoadingQueue::AddModule(std::make_shared<loading::ActionModule>(
      300.0f, engine::Translate("loading_messages_level"), InitLevel, loading::ActionModule::End::Immediately));
}

}  // namespace

void LoadLocation() {
  // The queue must exist before `AddSteps` can add modules to it.
  GlobalLoadingQueue::Create();
  try {
    EndRun();
    AddSteps();
    StartQueue();
  } catch (const std::exception& error) {
    App::Service<LoadingWatch>().HandleError(error.what());
  }
}

// Cleans up in a fixed order: agents, fight, loot, payloads, rooms and finally the hero. The
// navigation data, the level and the hero may be missing, for example before the first run, so
// each is checked. Afterwards, a new body is ready for the next run.
void EndRun() {
  app::Game& game = App::Game();
  // The agents are released while the rooms and the hero still exist.
  if (creatures::NavData* nav = creatures::NavData::Instance()) {
    nav->ReleaseAgents();
    nav->ReleasePlayerAgent();
  }
  game.Fight.Leave();
  game.IsInLocation = false;
  // Must happen before the rooms are released below, so that loot still lying there isn't lost.
  CollectLoot();
  app::Session<world::AttackPayloadManager>().DestroyPayloadsImmediate();
  if (auto* level = app::FindInSession<level::Level>()) level->ReleaseRooms();

  // Destroyed immediately, so that the old body and the one created next don't exist side by side.
  if (auto* hero = app::FindInSession<creatures::Player>()) hero->Owner().DestroyNow();
  CreateHeroBody();
  app::Session<ui::RunScreens>().Hud().View<ui::NotificationsView>().RemoveAll();
}

void CollectLoot() {
  // `GameFlow` also calls this when the program quits, which can happen before there is a game.
  if (App::HasGame()) level::LootableItem::CollectAll();
}

}  // namespace flow
