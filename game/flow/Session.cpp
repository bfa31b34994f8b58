/*
 * Builds a play session as a queue of steps that share their results through the services of
 * `app::Game`. The two scenes come first, because they bring the game object and the interface.
 * Then a hero is selected, and the steps after that create the modes, tasks, shop, rewards and
 * arena around this hero's account. A step fetches what earlier ones have made with
 * `app::Session`, so moving a step can break those that follow. Services that need regular work
 * are attached to the app's update event when they are made. The screens come last, since they
 * listen to many of the others.
 */
#include "game/flow/Session.h"

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Scene.h"
#include "game/account/Rewards.h"
#include "game/account/SaveSync.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/arena/Arena.h"
#include "game/assets/Templates.h"
#include "game/combat/factories/StatsFactory.h"
#include "game/config/Tables.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/devtools/DungeonWalk.h"
#include "game/devtools/panels/Panels.h"
#include "game/flow/CreateHeroBody.h"
#include "game/flow/Day.h"
#include "game/flow/EndOfFight.h"
#include "game/flow/OfflineProgress.h"
#include "game/flow/Reminders.h"
#include "game/flow/SaveWarning.h"
#include "game/flow/ServerTime.h"
#include "game/flow/StartHero.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/RunLoot.h"
#include "game/model/modes/InvasionPortals.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/save/Save.h"
#include "game/model/tasks/Achievements.h"
#include "game/model/tasks/DailyQuests.h"
#include "game/model/tasks/Task.h"
#include "game/presentation/camera/CameraControl.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/run/items/PropsThemes.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Payments.h"
#include "game/shop/Shop.h"
#include "game/shop/SpecialOffers.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/shop/ShopMessages.h"
#include "game/ui/windows/GuiManager.h"
#include "game/wheel/Wheel.h"
#include "game/world/items/RoomItem.h"
#include "game/world/payloads/AttackPayloadManager.h"

namespace flow {

using app::App;
using app::Event;
using loading::LoadingQueue;

namespace {

// The steps of loading a session, in the order in which they run

void SetUpGame(engine::Scene& scene) {
  // Later steps reach this object through `App::Game()`, so this must be the first scene to load.
  auto& game = scene.Need<app::Game>();
  game.Init();
  const auto& tables = App::Service<config::Tables>();
  game.services.Make<combat::StatsFactory>(tables);
  game.services.Make<model::RunLoot>(tables, App::Service<engine::Random>());
  auto& payloads = game.services.Make<world::AttackPayloadManager>();
  // The listener holds a reference to the service, which stays in `game.services`. The same
  // pattern is used for the videos, the shop, the rewards and the arena.
  game.Listen(App::OnUpdated(), [&payloads](float) { payloads.Update(); });
  game.services.Make<world::RoomItemEvents>();
  game.services.Make<creatures::MonsterEvents>();
  game.services.Make<shop::Payments>();
}

void SetUpInterface(engine::Scene& scene) {
  // The interface comes with its scene, so the services only refer to it and don't own it. From
  // here on, `app::Session<ui::GuiManager>()` finds it.
  auto& gui = scene.Need<ui::GuiManager>();
  App::Game().services.AddUnowned(gui);
  App::Game().services.AddUnowned(gui.Owner().Need<ui::RunScreens>());
}

// Players must not be able to undo what they have done by killing the game, so it is saved in the same frame.
void HandleDeed(model::Deed, int) {
  // The count and the change mark come before the save, so that the save includes them.
  model::SavedGame& savedGame = App::SavedGame();
  ++savedGame.Account().Record().actions;
  savedGame.Context().MarkChanged();
  savedGame.SaveInUpdate();
}

// Two ways to get a hero: options for a fight make a new one that suits the fight, otherwise the
// player's own hero is chosen. Either way a hero is selected afterwards, which the lines below
// rely on.
void SelectHero() {
  const auto& tables = App::Service<config::Tables>();
  auto& start = App::Service<app::StartOptions>();
  if (start.StartsInFight())
    MakeStartHero(App::SavedGame().Account(), tables, start);
  else  // the option only counts once, because the player may choose another hero before the next restart
    ChooseHero(App::SavedGame().Account(), tables, std::exchange(start.hero, {}));
  // Without a requested fight this is null, and `nextLocation` keeps its value.
  if (auto fight = RequestedFight(tables, start)) App::Game().nextLocation = std::move(fight);
  // The loot of skipped fights depends on this, and the player may skip one before having fought at all.
  app::Session<model::RunLoot>().lootRules.SetLevel(App::SavedGame().Hero().Level());
  // The event belongs to the hero, so this must follow the selection. Deeds reported before this
  // line would not be saved by `HandleDeed`.
  App::Game().Listen(App::SavedGame().Hero().onDeed, HandleDeed);
}

void PrepareDungeons() {
  app::Game& game = App::Game();
  auto& particles = game.Owner().Add<presentation::ParticlesManager>();
  particles.Init(App::Service<assets::Templates>());
  game.services.AddUnowned(particles);
  // The camera is optional. If the scene has none, the service is not registered, so users must be
  // ready to find nothing.
  if (auto* camera = game.Owner().GetInSubtree<presentation::CameraControl>()) game.services.AddUnowned(*camera);
  game.services.Make<run::PropsThemes>(run::PropsThemes::Load());
  ListenToFights(game);
}

// The hero comes first, then what the dungeons need, and only then the tools that work on a
// prepared game.
void BeginSession() {
  SelectHero();
  PrepareDungeons();
  if (App::StartOptions().emptyDungeon) devtools::DungeonWalk::AddTo(App::Game(), *App::StartOptions().emptyDungeon);
#ifdef DEVELOPMENT
  devtools::AddPanelsTo(App::Game());
#endif
}

void LoadSounds() {
  auto& sounds = App::Service<presentation::SoundHandlerLoader>();
  // The common sounds depend on the hero's class, so this step has to run after `BeginSession`.
  sounds.LoadCommonSoundHandlers(App::SavedGame().Hero().playerClass);
  presentation::GameSounds::Ready(sounds);
}

// The maze, the portals and the tower are built alike. They are given the same `lootRules` object,
// whose level `SelectHero` has already set.
template <class Mode>
void MakeMode() {
  App::Game().services.Make<Mode>(App::SavedGame().Account(), app::Session<model::RunLoot>().lootRules);
}

void MakeVideos() {
  app::Game& game = App::Game();
  auto& videos = game.services.Make<shop::Advertisements>(App::SavedGame().Account(), App::Service<config::Tables>(),
                                                          App::Service<services::Videos>());
  game.Listen(App::OnUpdated(), [&videos] { videos.Update(engine::Time::RealDelta()); });
}

// The wheel takes its video spin from `Advertisements`, so `MakeVideos` must have run.
void MakeWheel() {
  App::Game().services.Make<wheel::Wheel>(App::Service<model::SavedGame>(),
                                          app::Session<shop::Advertisements>().rouletteSpin);
}

void MakeTasks() {
  // The quests are brought up to date before `StartGame` is reported below, so that this deed
  // meets the current quests and not those of an earlier day.
  App::Game().services.Make<model::DailyQuests>(App::SavedGame().Account()).TryToUpdateDailyQuests();
  App::Game().services.Make<model::Achievements>(App::SavedGame().Account());
  // Both task services exist by now, and `HandleDeed` is listening too, so starting the game is
  // also counted and saved as an action.
  App::SavedGame().Hero().ReportDeed(model::Deed::StartGame);
  CheckForNewDays(App::Game());
}

// `Payments` was already made with the game scene. Offers and rewards are given this shop or a
// part of it, so their steps come later.
void MakeShop() {
  app::Game& game = App::Game();
  auto& shop = game.services.Make<shop::Shop>(App::Service<model::SavedGame>(), app::Session<shop::Payments>(),
                                              App::Service<services::Store>(), App::Service<app::Gates>());
  game.Listen(App::OnUpdated(), [&shop] {
    shop.market.Update();
    shop.purchases.Update(engine::Time::RealDelta());
  });
}

void MakeOffers() {
  auto& shop = app::Session<shop::Shop>();
  App::Game().services.Make<shop::SpecialOffers>(App::SavedGame().Account(), shop.special);
  // The reminders read the active offers from the session, so the offers must be created first.
  ScheduleReminders();
}

// Rewards need the shop, and the arena in turn needs the rewards. This fixes the order of the
// three steps.
void MakeRewards() {
  app::Game& game = App::Game();
  auto& rewards = game.services.Make<account::Rewards>(App::Service<online::NetworkClient>(),
                                                       App::Service<model::SavedGame>(), app::Session<shop::Shop>());
  game.Listen(App::OnUpdated(), [&rewards] { rewards.Update(); });
}

void MakeArena() {
  app::Game& game = App::Game();
  auto& arena = game.services.Make<arena::Arena>(App::Service<online::NetworkClient>(),
                                                 App::Service<model::SavedGame>(), app::Session<account::Rewards>());
  game.Listen(App::OnUpdated(), [&arena] { arena.Update(); });

  // The server names the opponents in the language that it knows from the account.
  game.Listen(engine::OnLanguageChanged(), [&arena] {
    auto& saveSync = App::Service<account::SaveSync>();
    // Without a login there is no server session to tell about the new language.
    if (!saveSync.IsLoggedIn()) return;
    // The account is synced before the reload, so that the server can learn the new language
    // before it is asked for opponents again.
    saveSync.Sync();
    arena.Reload();
  });
}

// All views show any change at the end of the frame.
void KeepViewsCurrent(ui::GuiManager& gui) {
  // A hero's or account's change reaches the views through the context's `MarkChanged`. State that
  // is kept elsewhere, like that of the gates or the arena, needs its own line here, or views
  // would show old values.
  gui.Listen(App::SavedGame().Context().onChanged, ui::View::RefreshAll);
  gui.Listen(App::Service<app::Gates>().onChanged, ui::View::RefreshAll);
  gui.Listen(App::FSM().onStateChanged, ui::View::RefreshAll);
  gui.Listen(app::Session<arena::Arena>().onChanged, ui::View::RefreshAll);
  gui.Listen(gui.onWindow, ui::View::RefreshAll);
}

void MakeScreens() {
  auto& gui = app::Session<ui::GuiManager>();
  // This listens to the arena, which must therefore exist before the screens.
  KeepViewsCurrent(gui);
  ReportWindows(gui);
  // Not awaited, because its loop has no end and the loading step would never finish.
  WarnIfNotSaved(gui);
  app::Session<ui::RunScreens>().Init();
  ui::ListenToShop(gui);
  ui::AskBeforeClosing(gui);
  App::Service<tutorial::Tutorial>().AttachToSession(gui);
}

}  // namespace

void ReportWindows(ui::GuiManager& gui) {
  // The event also comes when a window closes, which is not reported. Opening the hall, for
  // example, sends "MainMenu" as the `screen_id`.
  gui.Listen(gui.onWindow, [](std::string_view name, bool opens) {
    if (opens) App::SavedGame().Context().analytics.ReportEvent("screen_opened", {{"screen_id", name}});
  });
}

void LoadSession() {
  LoadingQueue& queue = LoadingQueue::Instance();
  queue.AddScene(100, "loading_messages_game", "GameScene", SetUpGame);
  queue.AddScene(100, "loading_messages_ingame", "IngameScene", SetUpInterface);
  // The routine is returned to the queue, so that the steps below start after the wait. Some of
  // them depend on the date, such as the daily quests and the offline progress.
  queue.Add(1, "loading_messages_player", [&queue] { return WaitForServerTime(queue); });
  // Each step may use what those above it have created.
  queue.Add(100, "loading_messages_ingame", BeginSession);
  queue.Add(405, "loading_messages_sounds", LoadSounds);
  queue.Add(1000, "loading_messages_player", CreateHeroBody);
  queue.Add(202, "loading_messages_init_2", MakeMode<model::Maze>);
  queue.Add(203, "loading_messages_init_3", MakeMode<model::InvasionPortals>);
  queue.Add(204, "loading_messages_init_4", MakeMode<model::Tower>);
  queue.Add(205, "loading_messages_init_5", MakeVideos);
  queue.Add(1, "loading_messages_init_5", MakeWheel);
  queue.Add(208, "loading_messages_init_8", MakeTasks);
  queue.Add(206, "loading_messages_init_6", MakeShop);  // it may restock, which counts for one of the quests
  queue.Add(100, "loading_messages_init_9", InitOfflineProgress);
  queue.Add(212, "loading_messages_init_12", MakeOffers);
  queue.Add(1, "loading_messages_init_12", MakeRewards);
  queue.Add(1, "loading_messages_init_12", MakeArena);
  queue.Add(2000, "loading_messages_interface", MakeScreens);
  // Sent as a queued step, because `LoadSession` itself returns long before the screens are ready.
  queue.Add(1, "loading_messages_interface", [] { App::FSM().Event(Event::MenuLoadingComplete); });
  queue.Reserve(1500);  // if there is no Hall yet, a dungeon follows immediately
  queue.Start();
}

}  // namespace flow
