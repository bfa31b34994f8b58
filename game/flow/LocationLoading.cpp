#include "game/flow/LocationLoading.h"

#include <malloc.h>

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/config/Locations.h"
#include "game/config/TableLookups.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/navigation/NavData.h"
#include "game/flow/CreateHeroBody.h"
#include "game/flow/ErrorHandler.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/RunLoot.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/run/Run.h"
#include "game/run/items/LootDrop.h"
#include "game/run/pools/MonsterPool.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/run/pools/RoomPool.h"
#include "game/ui/screens/hud/NotificationsView.h"
#include "game/ui/screens/hud/RunHud.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/payloads/AttackPayloadManager.h"

namespace flow {

using app::App;
using app::Event;
using loading::LoadingQueue;

namespace {

// The scene of the location. It has pools of rooms, items and monsters, and a `Run`. Once the pools are filled, the run
// becomes active and places its first rooms.
engine::PerWorld<engine::Ref<engine::Scene>> scene;  // null before the first run

// A special fight that the player has chosen, or else the hero's dungeon
std::shared_ptr<const config::Location> NextLocation() {
  if (const auto& special = App::Game().nextLocation) return special;
  const int dungeon = App::SavedGame().Hero().CurrentDungeon();
  return std::make_shared<config::Location>(App::Service<config::Tables>().dungeons.At(dungeon));
}

void PrepareLoot(const config::Location& location) {
  auto& runLoot = app::Session<model::RunLoot>();
  runLoot.victoryReward = {};
  runLoot.lootRules.SetLevel(std::min(location.level, App::SavedGame().Hero().Level()));
}

engine::Routine UnloadScene(engine::Component&) {
  for (auto& root : (*scene)->Roots()) root->SetActive(false);
  co_await engine::EndOfFrame();
  engine::World::Current().Unload(**scene);
  co_await engine::EndOfFrame();  // by then, the scene is gone

  // Return unused memory to the system. Otherwise, it grows to 50 MB within an hour. Doing this at the end of loading
  // would make the first frame of the fight 5 ms longer.
  malloc_trim(0);
}

void InitRun() {
  app::Game& game = App::Game();
  App::Service<presentation::SoundHandlerLoader>().LoadThemeSoundHandler(game.Location()->theme);
  auto& run = (*scene)->Need<run::Run>();
  run.Owner().SetActive(true);
  game.services.AddUnowned(run);
  run.Init({.game = game,
            .templates = App::Service<assets::Templates>(),
            .tables = App::Service<config::Tables>(),
            .gates = App::Service<app::Gates>(),
            .sound = App::Service<presentation::SoundHandler>(),
            .rooms = (*scene)->Need<run::RoomPool>(),
            .items = (*scene)->Need<run::RoomItemPool>(),
            .monsters = (*scene)->Need<run::MonsterPool>()});
  game.isInLocation = true;
  App::FSM().Event(Event::LocationLoadingComplete);
}

void Load(const config::Location& location) {
  LoadingQueue& queue = LoadingQueue::Instance();
  if (*scene) queue.Add(5, "loading_messages_resources", [&queue] { return UnloadScene(queue); });
  queue.AddScene(300, "loading_messages_location", "Location", [](engine::Scene& loaded) { *scene = loaded; });

  queue.Add(300, "loading_messages_rooms",
            [theme = location.theme, isArena = location.layout == config::Layout::ArenaRoom] {
              return (*scene)->Need<run::RoomPool>().Load(theme, isArena);
            });
  queue.Add(300, "loading_messages_items", [] { return (*scene)->Need<run::RoomItemPool>().Load(); });
  if (!location.monsterSignatures.empty()) {
    const config::TableLookups lookups(App::Service<config::Tables>());
    queue.Add(
        300, "loading_messages_monsters",
        [kinds = lookups.ClampMonsterSignatures(location.monsterSignatures), counts = lookups.GetMonstersCounts()] {
          return (*scene)->Need<run::MonsterPool>().Load(kinds, counts);
        });
  }
  queue.Add(300, "loading_messages_level", InitRun);
  queue.Start();
}

}  // namespace

void LoadLocation() {
  try {
    EndRun();  // before the location changes, which the fight and the loot depend on
    app::Game& game = App::Game();
    game.SetLocation(NextLocation());
    PrepareLoot(*game.Location());
    presentation::GameSounds::StopAllEffects();
    presentation::GameSounds::StopAllMusic();
    Load(*game.Location());
  } catch (const std::exception& error) {
    App::Service<ErrorHandler>().Handle(error.what());
  }
}

void EndRun() {
  app::Game& game = App::Game();
  if (creatures::NavData* nav = creatures::NavData::Instance()) {
    nav->ReleaseAgents();
    nav->ReleaseHeroAgent();
  }
  game.fight.Leave();
  game.isInLocation = false;
  CollectLoot();
  app::Session<world::AttackPayloadManager>().DestroyPayloadsImmediate();
  if (auto* run = app::FindInSession<run::Run>()) run->ReleaseRooms();

  if (auto* hero = app::FindInSession<creatures::HeroBody>()) hero->Owner().DestroyNow();
  CreateHeroBody();
  app::Session<ui::RunScreens>().Hud().View<ui::NotificationsView>().RemoveAll();
}

void CollectLoot() {
  if (App::HasGame()) run::LootDrop::CollectAll();
}

}  // namespace flow
