#include "game/flow/States.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"
#include "game/analytics/Reports.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/flow/Day.h"
#include "game/flow/ErrorHandler.h"
#include "game/flow/FightResults.h"
#include "game/flow/LocationLoading.h"
#include "game/flow/Modes.h"
#include "game/flow/News.h"
#include "game/flow/NextFight.h"
#include "game/flow/OfflineProgress.h"
#include "game/flow/Session.h"
#include "game/flow/ShippedTables.h"
#include "game/flow/Startup.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/account/SavedGame.h"
#include "game/model/tasks/Task.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/run/Run.h"
#include "game/shop/Shop.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/arena/ArenaScreen.h"
#include "game/ui/screens/bosses/InvasionPortalsScreen.h"
#include "game/ui/screens/bosses/MazeScreen.h"
#include "game/ui/screens/craft/CraftScreen.h"
#include "game/ui/screens/hall/HallScreen.h"
#include "game/ui/screens/items/EquipmentScreen.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/results/VictoryWindow.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/shop/ShopScreen.h"
#include "game/ui/screens/skills/SkillsScreen.h"
#include "game/ui/screens/tower/TowerScreen.h"
#include "game/ui/screens/wheel/WheelScreen.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
using app::Event;
using app::State;
using presentation::GameSounds;

namespace {

// The table of states is at the end of this file. These are the functions that it calls. Those that return a state
// choose the next one. The others are called when a state is entered or left.

// Restarting the game, or telling the player that it can't go on

void ReplaceAll(const char* scene) {
  CollectLoot();
  BeginTimeAway();
  App::SavedGame().ForceSave();
  if (auto* reports = App::Services().Find<analytics::Reports>()) reports->Finish();
  loading::LoadingQueue::Instance().Stop();
  engine::World::Current().ReplaceScenes(scene);
}
void StopGame() {
  const bool isError = !App::Service<ErrorHandler>().ShownError().empty();
  ReplaceAll(isError ? "Fault" : "ConnectionLost");
}
void RestartGame() {
  ReplaceAll("_LoaderScene");
}

// Whether the player has asked for another hero. They choose one after the restart.
engine::PerWorld<bool> wantsOtherHero;

State RestartWithOtherHero() {
  *wantsOtherHero = true;
  return State::Reloading;
}

// Start-up. A game started directly in a fight skips hero selection and the hall.

State AfterLogin() {
  return HasContentAddress() ? State::LoadBundles : State::Loading;
}
State AfterLoading() {
  if (App::StartOptions().StartsInFight()) return State::MenuLoading;
  const bool isNewPlayer = App::SavedGame().Account().Heroes().empty() && !App::StartOptions().hero;
  const bool choosesHero = isNewPlayer || *wantsOtherHero;
  *wantsOtherHero = false;
  return choosesHero ? State::CharacterSelection : State::MenuLoading;
}
State AfterMenuLoading() {
  return App::StartOptions().StartsInFight() ? State::LocationLoading : State::Menu;
}

// In the dungeon

void ShowIngame() {
  App::Service<presentation::SoundHandler>().ScaleSfx(1);
  App::Game().isRunVisible = true;
  app::Session<ui::RunScreens>().ShowHud();
}
void HideIngame() {
  app::Session<ui::RunScreens>().HideHud();
}
// Bosses have their own music, which also plays after a resurrection.
void PlayRunMusic() {
  if (app::Session<creatures::HeroBody>().IsInBossRoom())
    GameSounds::PlayBossFightMusic();
  else
    GameSounds::PlayBattleMusic();
  app::Session<run::Run>().RestartItemSounds();
}

// Players who can't change their gear yet see their skills instead.
State OpenBag() {
  const bool canChangeGear = App::Service<app::Gates>().IsOpen(app::Feature::ItemsInBag);
  return canChangeGear ? State::Equipment : State::Skills;
}

// The result of a fight depends on the game mode.
State AfterVictory() {
  return RowOf(*App::Game().Location()).afterVictory;
}
State AfterDefeat() {
  return RowOf(*App::Game().Location()).afterDefeat;
}

// The hall and the screens around it

void ShowScreenFrame() {
  App::Game().isRunVisible = false;
  App::Service<presentation::SoundHandler>().ScaleSfx(0.35f);
  app::Session<ui::GuiManager>().ShowScreenFrame();
  app::Session<shop::Shop>().purchases.BeginDelivery();
}
// Also closes everything that was opened on top.
void HideScreenFrame() {
  app::Session<shop::Shop>().purchases.PauseDelivery();
  app::Session<ui::GuiManager>().CloseAll();
  app::Session<ui::GuiManager>().HideScreenFrame();
}

template <class T>
void ShowScreen() {
  app::Session<ui::GuiManager>().ShowPopup<T>();
}

void ShowHall() {
  CheckForNewDay();
  ShowScreen<ui::HallScreen>();
  const bool hasReport = GrantOfflineProgress();
  if (!hasReport) app::Session<ui::GuiManager>().ReportAction(app::actions::NoOfflineProgress);

  const bool mustAcceptTerms = ui::GDPRWindow::IsDue();
  if (mustAcceptTerms) ShowScreen<ui::GDPRWindow>();
  // The hall is still locked for new players. They only come here to accept the terms, and otherwise go into battle.
  const bool hasLeftHall = !mustAcceptTerms && App::Service<tutorial::Tutorial>().TryGoToBattle();
  if (!hasLeftHall) AskForNews();
}
State CloseWindowsInHall() {
  auto& gui = app::Session<ui::GuiManager>();
  gui.CloseAbove(gui.GetWindow<ui::HallScreen>());
  return State::Menu;  // which goes on
}

State GoIntoBattle() {
  app::Game& game = App::Game();
  if (game.fight.IsHeroDead()) return State::Death;  // while the player was on another screen
  const bool canContinueRun = game.isInLocation && app::Session<creatures::HeroBody>().IsAlive() && !game.fight.IsWon();
  if (canContinueRun) return State::Game;
  // The run is over, so a new one begins. It takes place in the hero's dungeon, even if this was a special fight.
  if (game.isInLocation) game.customLocation.reset();
  return State::LocationLoading;
}

void LeaveShop() {
  app::Session<shop::Shop>().market.OnShopItemsViewed();
}

void ShowArena() {
  app::Game& game = App::Game();
  const bool isInArenaFight = game.isInLocation && game.Location()->layout == config::Layout::ArenaRoom;
  if (isInArenaFight) {  // looking for another opponent abandons it
    game.customLocation.reset();
    EndRun();
  }
  ShowScreen<ui::ArenaScreen>();
}
State GoIntoArena() {
  App::SavedGame().Hero().ReportDeed(model::Deed::FightInArena);
  return State::LocationLoading;
}

// In several states

void HideNotification() {
  app::Session<ui::GuiManager>().HideToast();
}
void CloseWindows() {
  app::Session<ui::GuiManager>().CloseAll();
}
void KeepMusic() {}  // doesn't start that of the base

// Each row is a state:
//   transitions   the events that it reacts to, and the state that each leads to
//   enter, exit   called when the state begins and ends
//   routine       runs during the state
//   then          the state that follows immediately, without an event
//
// A state also has the music and transitions of its base, unless it has its own for the same purpose. The base's
// `enter` is called before that of the state, and its `exit` after it.

// The bases: what several states have in common
namespace bases {

const StateRow Any = {.transitions = {{Event::StopGame, State::ConnectionLost},
                                      {Event::Reload, RestartWithOtherHero},
                                      {Event::RestartGame, State::Reloading}}};

// A hero has been chosen, and everything is loaded that they need.
const StateRow Session = {.base = &Any,
                          .music = GameSounds::PlayMusicMenu,
                          .transitions = {{Event::ShowShop, State::Shop},
                                          {Event::LoadLocation, State::LocationLoading},
                                          {Event::BossDefeated, AfterVictory},
                                          {Event::DefeatedByBoss, AfterDefeat}},
                          .enter = HideNotification};

// The hall and the screens around it. The hero may fight on in the dungeon behind them, and die there. Players learn of
// that when they go back into battle.
const StateRow Screen = {.base = &Session,
                         .transitions = {{Event::Back, State::Menu},
                                         {Event::GoIntoBattle, GoIntoBattle},
                                         {Event::ShowEquipment, State::Equipment},
                                         {Event::ShowInventory, State::Inventory},
                                         {Event::ShowSkills, State::Skills}},
                         .enter = ShowScreenFrame,
                         .exit = HideScreenFrame};

const StateRow SkippedFight = {.base = &Session, .exit = CloseWindows};

// The result of a fight. Its screen only has the buttons that make sense for the game mode.
const StateRow Result = {.base = &Session,
                         .transitions = {{Event::NextFight, State::LocationLoading}, {Event::LeaveResult, LeaveResult}},
                         .exit = EndResult};

const StateRow Victory = {.base = &Result, .music = KeepMusic, .enter = ShowVictory};

const StateRow Defeat = {.base = &Result,
                         .music = KeepMusic,
                         .transitions = {{Event::Resurrect, Resurrect},
                                         {Event::ShowEquipment, State::Equipment},
                                         {Event::ShowSkills, State::Skills},
                                         {Event::ShowCraft, State::Craft}},
                         .enter = ShowDefeat};

}  // namespace bases

}  // namespace

const std::vector<StateRow> stateRows = {
    // Start-up
    {.state = State::Init, .base = &bases::Any, .enter = InstallShippedTables, .then = State::Login},
    {.state = State::Login, .base = &bases::Any, .enter = LogIn, .then = AfterLogin},
    {.state = State::LoadBundles, .base = &bases::Any, .enter = LoadBundles, .then = State::Loading},
    {.state = State::Loading,
     .base = &bases::Any,
     .transitions = {{Event::LoadingComplete, AfterLoading}},
     .enter = LoadTables},
    {.state = State::CharacterSelection,
     .base = &bases::Any,
     .transitions = {{Event::CharacterSelected, State::MenuLoading}},
     .enter = LoadCharacterSelection,
     .exit = LeaveCharacterSelection},
    {.state = State::MenuLoading,
     .base = &bases::Any,
     .transitions = {{Event::MenuLoadingComplete, AfterMenuLoading}},
     .enter = LoadSession},
    // The event is sent at the end of loading, but before the loading screen disappears. So the player sees the dungeon
    // immediately.
    {.state = State::LocationLoading,
     .base = &bases::Any,
     .transitions = {{Event::LocationLoadingComplete, State::Game}},
     .enter = LoadLocation},

    // The end of the session. After a lost connection or an error, the player sees a message and decides when to
    // restart.
    {.state = State::ConnectionLost,
     .music = GameSounds::StopAllMusic,
     .transitions = {{Event::Reconnect, State::Reloading}},
     .enter = StopGame},
    {.state = State::Reloading, .base = &bases::Any, .enter = RestartGame},

    // The dungeon
    {.state = State::Game,
     .base = &bases::Session,
     .music = PlayRunMusic,
     .transitions = {{Event::PlayerDeath, State::Death},
                     {Event::ShowHall, State::Menu},
                     {Event::OpenBag, OpenBag},
                     {Event::ShowEquipment, State::Equipment},
                     {Event::ShowArena, State::Arena}},
     .enter = ShowIngame,
     .exit = HideIngame},

    // The hall and the screens around it
    {.state = State::Menu,
     .base = &bases::Screen,
     .transitions = {{Event::Back, CloseWindowsInHall},
                     {Event::ShowCraft, State::Craft},
                     {Event::ShowTower, State::Tower},
                     {Event::ShowMaze, State::Maze},
                     {Event::ShowInvasionPortals, State::InvasionPortals},
                     {Event::ShowArena, State::Arena},
                     {Event::ShowWheel, State::Wheel}},
     .enter = ShowHall,
     .routine = ShowNews},
    {.state = State::Equipment, .base = &bases::Screen, .enter = ShowScreen<ui::EquipmentScreen>},
    {.state = State::Inventory, .base = &bases::Screen, .enter = ShowScreen<ui::InventoryScreen>},
    {.state = State::Skills, .base = &bases::Screen, .enter = ShowScreen<ui::SkillsScreen>},
    {.state = State::Craft, .base = &bases::Screen, .enter = ShowScreen<ui::CraftScreen>},
    {.state = State::Shop,
     .base = &bases::Screen,
     .music = GameSounds::PlayMusicShop,
     .enter = ShowScreen<ui::ShopScreen>,
     .exit = LeaveShop},
    {.state = State::Tower,
     .base = &bases::Screen,
     .transitions = {{Event::NextFight, GoToNextFloor}, {Event::SkipFight, State::TowerBlitz}},
     .enter = ShowScreen<ui::TowerScreen>},
    {.state = State::Maze,
     .base = &bases::Screen,
     .transitions = {{Event::NextFight, State::LocationLoading}, {Event::SkipFight, State::MazeBlitz}},
     .enter = ShowScreen<ui::MazeScreen>},
    {.state = State::InvasionPortals,
     .base = &bases::Screen,
     .transitions = {{Event::NextFight, State::LocationLoading}},
     .enter = ShowScreen<ui::InvasionPortalsScreen>},
    {.state = State::Arena,
     .base = &bases::Screen,
     .transitions = {{Event::NextFight, GoIntoArena}},
     .enter = ShowArena},
    {.state = State::Wheel, .base = &bases::Screen, .enter = ShowScreen<ui::WheelScreen>},

    // Skipped fights
    {.state = State::TowerBlitz,
     .base = &bases::SkippedFight,
     .transitions = {{Event::LeaveResult, State::Tower}},
     .enter = ShowTowerBlitz},
    {.state = State::MazeBlitz,
     .base = &bases::SkippedFight,
     .transitions = {{Event::LeaveResult, State::Maze}},
     .enter = ShowMazeBlitz},

    // Victories
    {.state = State::BossVictory, .base = &bases::Victory, .enter = EndResurrectionCooldown},
    {.state = State::TowerVictory, .base = &bases::Victory, .transitions = {{Event::NextFight, GoToNextFloor}}},
    {.state = State::MazeVictory, .base = &bases::Victory},
    {.state = State::InvasionPortalsVictory, .base = &bases::Result, .enter = ShowPortalVictory},
    {.state = State::ArenaVictory, .base = &bases::Victory},

    // Defeats. After that by the boss of a dungeon, the player has to start the dungeon over.
    {.state = State::DefeatedByBoss, .base = &bases::Defeat},
    {.state = State::DefeatedByTower, .base = &bases::Defeat, .enter = ReportTowerTry},
    {.state = State::DefeatedByMaze, .base = &bases::Defeat, .transitions = {{Event::NextFight, TryMazeBossAgain}}},
    {.state = State::DefeatedByInvasionPortals, .base = &bases::Defeat},
    {.state = State::DefeatedByArena, .base = &bases::Defeat},
    {.state = State::Death,
     .base = &bases::Result,
     .transitions = {{Event::Back, State::Menu}},  // when the player returns after a long time
     .routine = ShowDeath},
};

}  // namespace flow
