#include "game/flow/LevelLoading.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/assets/ResourceManager.h"
#include "game/combat/factories/CreatureFactory.h"
#include "game/combat/payloads/AttackPayloadManager.h"
#include "game/config/StuffManager.h"
#include "game/config/StuffTables.h"
#include "game/creatures/companion/Companion.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/KillReward.h"
#include "game/creatures/navigation/NavData.h"
#include "game/flow/GameFlow.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/ModuleLoadingQueue.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/items/LootableItem.h"
#include "game/world/level/Level.h"

namespace flow {

using app::App;
namespace events = app::events;

namespace {

std::optional<world::MonstersToLoad> GetMonstersToLoad(const config::DungeonLocation& location) {
  if (location.MonsterSignatures.empty()) return {};
  const config::StuffManager stuff(App::Service<config::StuffTables>());
  world::MonstersToLoad monsters{stuff.ClampMonsterSignatures(location.MonsterSignatures)};
  for (const auto& [type, count] : stuff.GetMonstersCounts()) monsters.counts[type] = count;
  return monsters;
}

}  // namespace

LevelLoading::LevelLoading(app::Game& game)
    : game(game), loader(App::Service<assets::ResourceManager>(), game.GameRnd) {}

void LevelLoading::Load(const std::shared_ptr<loading::ModuleLoadingQueue>& queue) {
  current = queue;
  model::Character& hero = App::Data().Hero();
  game.SetDungeon(App::Service<config::StuffTables>().Dungeons.At(hero.CurrentLocation()));
  const config::DungeonLocation* location = game.Location();
  const bool getsScrollsForExperience = App::Service<app::Gates>().IsOpen(app::Gate::IsUseExpToPortalSlider);
  hero.CurrentScrolls = getsScrollsForExperience ? creatures::BeginnerScrolls(hero, location->ScrollsAmount) : 0;
  app::Session<model::Balance>().VictoryReward = {};
  app::Session<model::Balance>().LootManager.SetLevel(std::min(location->Level, hero.Level()));
  app::Session<combat::CreatureFactory>().InitMonsterParametersMasterCopies(*location);
  loader.Load(*location, GetMonstersToLoad(*location));
  loader.Queue()->SetLoadingWeight(900);
  queue->AddModule(loader.Queue());
  presentation::MusicManager::StopAllEffects();
  presentation::MusicManager::StopAllMusic();

  if (scene && scene->IsLoaded())
    queue->AddModule(loading::MakeUnloadModule(scene, engine::Translate("loading_messages_level")));
  scene = std::make_shared<loading::LoadableSceneOf<world::Level>>("MineshaftLikeGame", "Level", 300.0f,
                                                                   engine::Translate("loading_messages_location"));
  loading::LoadableSceneApplier::AddApplier<world::Level>(scene,
                                                          [this](world::Level& loaded) { game.SetLevel(loaded); });
  queue->AddModule(scene);

  const auto level = std::make_shared<loading::ActionModule>(300.0f, engine::Translate("loading_messages_level"));
  level->AddAction([this] { InitLevel(); });
  queue->AddModule(level);
  queue->LoadModule();
}

void LevelLoading::Cancel() {
  if (current) current->Cancel();
}

void LevelLoading::InitLevel() {
  auto& resources = App::Service<assets::ResourceManager>();
  App::Service<presentation::SoundHandlerLoader>().LoadLevelSoundHandler(game.Location()->LevelClass);
  game.Level()->Init({game, resources, App::Service<config::StuffTables>(), App::Service<app::Gates>(),
                      App::Service<presentation::SoundHandler>(), loader.GetLocationLocalPool(),
                      loader.GetMonstersLocalPool()});
  game.IsInLocation = true;
  App::FSM().Event(events::LocationLoadingComplete);
}

void LoadLocation() {
  const auto queue = std::make_shared<loading::ModuleLoadingQueue>();
  GameFlow& flow = GameFlow::Instance();
  flow.ShowLoading(queue);
  try {
    UnloadLevel();
    app::Session<LevelLoading>().Load(queue);
  } catch (const std::exception& error) {
    flow.FailLoading(error.what());
  }
}

void CollectLoot() {
  if (App::HasGame()) world::LootableItem::CollectAll();
}

void CancelLoad() {
  if (App::HasGame()) app::Session<LevelLoading>().Cancel();
}

void UnloadLevel() {
  app::Game& game = App::Game();
  if (creatures::NavData* nav = creatures::NavData::Instance()) {
    nav->ReleaseAgents();
    nav->ReleasePlayerAgent();
  }
  game.Fight.Leave();
  game.IsInLocation = false;
  world::LootableItem::CollectAll();
  app::Session<combat::AttackPayloadManager>().DestroyPayloadsImmediate();
  if (game.Level()) game.Level()->ReleaseRooms();
  if (game.Player()) game.Player()->Owner().DestroyNow();
  InitPlayer();
  app::Session<ui::RunScreens>().Ingame().View<ui::NotificationsView>().HideAllInteractiveItemNearNotifications();
}

void InitPlayer() {
  app::Game& game = App::Game();
  auto& hero = App::Service<assets::ResourceManager>().CreateInactive<creatures::Player>(
      fmt::format("Prefabs/Players/Bases/{}/{}", engine::NameOf(App::Data().Hero().Class), App::Data().Hero().Id));
  game.SetPlayer(hero);
  hero.Init(App::Data().Hero(), app::Session<combat::CreatureFactory>());
  hero.Listen(App::Data().Hero().OnCompanionIDChanged, InitCompanion);
  InitCompanion();
}

// The companion may come from downloaded content that is missing at the moment. It returns along with that content.
void InitCompanion() {
  app::Game& game = App::Game();
  if (game.Companion()) game.Companion()->Owner().DestroyNow();
  if (!App::Data().Hero().HasCompanion()) return;
  try {
    auto& companion = App::Service<assets::ResourceManager>().CreateInactive<creatures::Companion>(
        fmt::format("Prefabs/Companions/{}", App::Data().Hero().CompanionID()));
    game.SetCompanion(companion);
    if (game.IsInLocation) companion.Spawn();
  } catch (const assets::ResourceNotFoundException& error) {
    LOG_ERROR("The hero goes without their companion: {}", error.what());
  }
}

}  // namespace flow
