#include "game/flow/Session.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/data/ServiceSettings.h"
#include "game/account/ProfileManager.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/arena/Arena.h"
#include "game/assets/Bundles.h"
#include "game/assets/LoadBundles.h"
#include "game/assets/ResourceManager.h"
#include "game/combat/flight/AttackPayloadManager.h"
#include "game/combat/making/CreatureFactory.h"
#include "game/config/StuffModule.h"
#include "game/devtools/FloorWalk.h"
#include "game/devtools/panels/Panels.h"
#include "game/flow/Day.h"
#include "game/flow/GameFlow.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/Reminders.h"
#include "game/flow/SceneModules.h"
#include "game/flow/StartHero.h"
#include "game/flow/TimeAway.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"
#include "game/foundation/StateMachine.h"
#include "game/foundation/Texts.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/RoutineHost.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/model/tasks/Task.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/shop/ShopMessages.h"
#include "game/ui/windows/GuiManager.h"
#include "game/wheel/Wheel.h"
#include "game/world/things/PropsThemes.h"
#include "services/RemoteServer.h"

namespace flow {

using app::App;
namespace events = app::events;
using loading::GlobalLoadingQueue;

namespace {

void AddStep(float weight, const char* message, void (*work)()) {
  const auto module = std::make_shared<loading::RoutineActionModule>(weight, engine::Translate(message));
  module->AddAction(work);
  GlobalLoadingQueue::AddModule(module);
}

void AddStep(float weight, const char* message, engine::Routine (*work)(engine::Component&)) {
  const auto begin = [work] { return work(loading::RoutineHost::Instance()); };
  GlobalLoadingQueue::AddModule(std::make_shared<loading::RoutineModule>(weight, engine::Translate(message), begin));
}

void StartQueue() {
  GameFlow::Instance().ShowLoading(GlobalLoadingQueue::Root());
  GlobalLoadingQueue::LoadModule();
}

}  // namespace

// What the game is shipped with is what its server would send. Tables that a server has sent stay until the game comes
// with others.
void TakeShippedTables() {
  static const foundation::Preference<std::string> taken{"shipped_tables"};
  const std::filesystem::path shipped = engine::BuiltContentFolder();
  if (!exists(shipped / "Config")) return;
  presentation::StringFromEnum::LoadJSON(engine::ReadContent(shipped / "JSONEnum"));
  const std::string packed = engine::ReadContent(shipped / "Config");
  auto& storage = App::Service<config::StuffStorage>();
  const std::string sum = foundation::CreateMD5(packed) + App::Service<online::NetworkClient>().Server->Address();
  const bool areFromServer = taken.Get() == sum && config::StuffStorage::LastModified() > 1;
  if (areFromServer) return;
  if (!storage.Holds(packed)) storage.SaveConfigLocally(packed, 1);
  taken.Set(sum);
}

// The account. Whoever starts right in a dungeon plays without one.

namespace {

// Only a server elsewhere is waited for; its silence is no fault of this device, and has a screen of its own. What the
// game says to itself keeps nobody from his hero.
template <class T>
void Expect(const engine::Operation<T>& answer) {
  if (answer.Succeeded()) return;
  if (!App::Service<online::NetworkClient>().IsElsewhere())
    return LOG_ERROR("The game plays on without its server: {}", answer.Error());
  if (answer.Error() == "426") return App::Service<account::ProfileManager>().OnOutdated.Raise();
  LOG_ERROR("The game server has not let him in: {}", answer.Error());
  App::FSM().Event(events::ConnectionLost);
}

// A server that doesn't know the player, or has lost what it knew, gets to know him again by his save.
engine::Routine OpenSession(engine::Component&) {
  App::Data().LoadLocalSave();
  auto& account = App::Service<account::ProfileManager>();
  if (account.Player()) {
    const auto opened = account.StartSession();
    co_await opened;
    if (opened.Error() != "404") {
      Expect(opened);
      co_return;
    }
  }
  const auto registered = account.Register();
  co_await registered;
  Expect(registered);
}

engine::Routine Sync(engine::Component&) {
  const auto synced = App::Service<account::ProfileManager>().Sync();
  co_await synced;
  Expect(synced);
}

}  // namespace

void LogIn() {
  if (App::Start().IsStraightIn()) return;
  AddStep(100, "loading_login", OpenSession);
  AddStep(100, "sync_module_message", Sync);
}

static std::string ContentAddress() {
  return App::Service<engine::ServiceSettings>().Get("Content", "address");
}
bool HasContentAddress() {
  return !ContentAddress().empty();
}

void LoadBundles() {
  try {
    const auto source = std::make_shared<services::RemoteServer>(ContentAddress());
    const auto queue = assets::LoadBundles(source, App::Service<assets::Bundles>(),
                                           App::Service<assets::ResourceManager>(), App::Service<online::Analytics>());
    queue->SetLoadingWeight(300);
    GlobalLoadingQueue::AddModule(queue);
  } catch (const std::exception& fault) {
    LOG_ERROR("No further content can be fetched: {}", fault.what());
  }
}

void LoadTables() {
  GlobalLoadingQueue::AddModule(std::make_shared<config::StuffModule>(20.0f, App::Service<config::StuffStorage>()));
  if (!App::Start().IsStraightIn()) AddStep(100, "loading_messages_saves", [] { App::Data().ParseSave(); });
  GameFlow::Instance().SendWhenLoaded(events::LoadingComplete);
}

// The choice of the hero

static engine::PerWorld<std::shared_ptr<loading::LoadableScene>> selection;

void LoadCharacterSelection() {
  GlobalLoadingQueue::Create();
  AddStep(100, "loading_messages_sounds",
          [] { App::Service<presentation::SoundHandlerLoader>().LoadInterfaceSoundHandler(); });
  const auto scene = CharacterSelectionModule(100);
  loading::LoadableSceneApplier::AddApplier<ui::GuiManager>(scene, [](ui::GuiManager& gui) {
    App::Service<tutorial::Tutorial>().FollowChoice(gui);
    gui.ShowPopup<ui::CharacterSelectionWindow>();
    if (ui::GDPRWindow::IsDue()) gui.ShowPopup<ui::GDPRWindow>();
  });
  *selection = scene;
  GlobalLoadingQueue::AddModule(scene);
  StartQueue();
}

void LeaveCharacterSelection() {
  if ((*selection)->IsLoaded()) (*selection)->UnloadModule();
}

// The session

namespace {

void MakeServices(app::Game& game) {
  const auto& stuff = App::Service<config::StuffStorage>();
  game.Services.Make<combat::CreatureFactory>(stuff);
  game.Services.Make<model::Balance>(stuff, App::Service<engine::Random>());
  auto& payloads = game.Services.Make<combat::AttackPayloadManager>();
  game.Listen(App::OnUpdated(), [&payloads](float) { payloads.Update(); });
  game.Services.Make<LevelLoading>(game);
  game.Services.Make<shop::Payments>();
}

void BringHero() {
  const auto& stuff = App::Service<config::StuffStorage>();
  if (App::Start().IsStraightIn())
    MakeStartHero(App::Data().Player(), stuff, App::Start());
  else
    ChooseHero(App::Data().Player(), stuff, App::Start().hero);
  if (auto fight = StartFight(stuff, App::Start())) App::Game().CustomLocation = std::move(fight);
  // Who skips a fight may have had none yet.
  app::Session<model::Balance>().LootManager.SetLevel(App::Data().Hero().Level());
}

void BeginSession() {
  BringHero();
  app::Game& game = App::Game();
  auto& particles = game.Owner().Add<presentation::ParticlesManager>();
  particles.Init(App::Service<assets::ResourceManager>());
  game.Services.Lend(particles);
  game.SetCamera(game.Owner().GetBelow<presentation::CameraControl>());
  game.PropsThemes = std::make_shared<world::PropsThemes>(world::PropsThemes::Load());
  GameFlow::Instance().FollowFights();
  LookEachHour(game);
  if (App::Start().floor) devtools::FloorWalk::AddTo(game, *App::Start().floor);
#ifdef DEVELOPMENT
  devtools::AddPanelsTo(game);
#endif
}

template <class Mode>
void MakeMode() {
  App::Game().Services.Make<Mode>(App::Data().Player(), app::Session<model::Balance>().LootManager);
}

void MakeTasks() {
  App::Game().Services.Make<model::DailyQuests>(App::Data().Player()).TryToUpdateDailyQuests();
  App::Game().Services.Make<model::Achievements>(App::Data().Player());
  App::Data().Hero().Did(model::Deed::StartGame);
}

void MakeVideos() {
  app::Game& game = App::Game();
  auto& videos = game.Services.Make<shop::Advertisements>(App::Data().Player(), App::Service<config::StuffStorage>(),
                                                          App::Service<services::Videos>());
  game.Listen(App::OnUpdated(), [&videos](float delta) { videos.Update(delta); });
}

void MakeWheel() {
  App::Game().Services.Make<wheel::Wheel>(App::Service<model::Data>());
}

// The market has a chance of its own: when its goods change must not change the dungeon.
void MakeShop() {
  app::Game& game = App::Game();
  auto& shop =
      game.Services.Make<shop::Shop>(App::Service<model::Data>(), app::Session<shop::Payments>(),
                                     App::Service<services::Store>(), App::Service<app::Gates>(), game.GameRnd.Next());
  game.Listen(App::OnUpdated(), [&shop](float delta) { shop.Purchases.Update(delta); });
}

void MakeOffers() {
  auto& shop = app::Session<shop::Shop>();
  App::Game().Services.Make<shop::SpecialOffers>(App::Data().Player(), shop.Special);
  RemindLater();
}

void MakeRewards() {
  app::Game& game = App::Game();
  auto& rewards = game.Services.Make<account::Rewards>(App::Service<online::NetworkClient>(),
                                                       App::Service<model::Data>(), app::Session<shop::Shop>());
  game.Listen(App::OnUpdated(), [&rewards] { rewards.Update(); });
}

void MakeArena() {
  app::Game& game = App::Game();
  auto& arena = game.Services.Make<arena::Arena>(App::Service<online::NetworkClient>(), App::Service<model::Data>(),
                                                 app::Session<account::Rewards>());
  game.Listen(App::OnUpdated(), [&arena] { arena.Update(); });
}

void MakeScreens() {
  app::Game& game = App::Game();
  game.Listen(game.Gui()->OnWindow, [](std::string_view name, bool opens) {
    if (opens) App::Data().Context().analytics.Did("screen_opened", {{"screen_id", name}});
  });
  app::Session<ui::RunScreens>().Init();
  ui::FollowShop(*App::Game().Gui());
  App::Service<tutorial::Tutorial>().FollowSession(*App::Game().Gui());
}

void LoadSounds() {
  auto& sounds = App::Service<presentation::SoundHandlerLoader>();
  sounds.LoadCommonSoundHandlers(App::Data().Hero().Class);
  presentation::MusicManager::Ready(sounds);
}

struct Step {
  float weight;
  const char* message;
  void (*work)();
};

constexpr Step steps[] = {
    {100, "loading_messages_ingame", BeginSession},
    {405, "loading_messages_sounds", LoadSounds},
    {1000, "loading_messages_player", InitPlayer},
    {202, "loading_messages_init_2", MakeMode<model::Maze>},
    {203, "loading_messages_init_3", MakeMode<model::InvasionPortals>},
    {204, "loading_messages_init_4", MakeMode<model::Tower>},
    {205, "loading_messages_init_5", MakeVideos},
    {1, "loading_messages_init_5", MakeWheel},
    {208, "loading_messages_init_8", MakeTasks},
    {206, "loading_messages_init_6", MakeShop},  // new goods may have come, for which there is a quest
    {100, "loading_messages_init_9", FollowTimeAway},
    {212, "loading_messages_init_12", MakeOffers},
    {1, "loading_messages_init_12", MakeRewards},
    {1, "loading_messages_init_12", MakeArena},
    {2000, "loading_messages_interface", MakeScreens},
};

}  // namespace

void LoadSession() {
  GlobalLoadingQueue::Create();
  const auto game = GameModule(100);
  loading::LoadableSceneApplier::AddApplier<app::Game>(game, [](app::Game& loaded) {
    loaded.Init();
    MakeServices(loaded);
  });
  GlobalLoadingQueue::AddModule(game);
  const auto ingame = IngameModule(100);
  loading::LoadableSceneApplier::AddApplier<ui::GuiManager>(ingame, [](ui::GuiManager& gui) {
    App::Game().SetGui(gui);
    App::Game().Services.Lend(gui.Owner().Need<ui::RunScreens>());
  });
  GlobalLoadingQueue::AddModule(ingame);

  AddStep(1, "loading_messages_player", AwaitTime);
  for (const Step& step : steps) AddStep(step.weight, step.message, step.work);
  GameFlow::Instance().SendWhenLoaded(events::MenuLoadingComplete);
  StartQueue();
}

}  // namespace flow
