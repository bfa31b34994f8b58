#include "game/flow/States.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/World.h"
#include "game/analytics/Reports.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/app/States.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/flow/ErrorHandler.h"
#include "game/flow/FightResults.h"
#include "game/flow/Hall.h"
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
#include "game/presentation/sound/GameSounds.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/run/Run.h"
#include "game/shop/Shop.h"
#include "game/ui/screens/arena/ArenaScreen.h"
#include "game/ui/screens/bosses/InvasionPortalsScreen.h"
#include "game/ui/screens/bosses/MazeScreen.h"
#include "game/ui/screens/craft/CraftScreen.h"
#include "game/ui/screens/items/EquipmentScreen.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "game/ui/screens/results/RunScreens.h"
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

// The table of states is at the end of this file. It calls these functions, and those declared in Startup.h, Hall.h,
// FightResults.h and NextFight.h. Functions that return a state choose the next one.

// The end of a session

void LeaveSession(const char* nextScene) {
  CollectLoot();
  BeginTimeAway();
  App::SavedGame().ForceSave();
  if (auto* reports = App::Services().Find<analytics::Reports>()) reports->Finish();
  loading::LoadingQueue::Instance().Stop();
  engine::World::Current().ReplaceScenes(nextScene);
}
void ShowWhyGameStopped() {
  const bool isError = !App::Service<ErrorHandler>().ShownError().empty();
  LeaveSession(isError ? "Fault" : "ConnectionLost");
}
void RestartGame() {
  LeaveSession("_LoaderScene");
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
void HideResult() {
  app::Session<ui::RunScreens>().HideResult();
}

// From a defeat to a screen on which the hero gets stronger
template <State screen>
State LeaveResultFor() {
  LeaveResult();
  return screen;
}

// Screens and windows

template <class T>
void ShowScreen() {
  app::Session<ui::GuiManager>().ShowPopup<T>();
}
void LeaveShop() {
  app::Session<shop::Shop>().market.OnShopItemsViewed();
}
void HideNotification() {
  app::Session<ui::GuiManager>().HideToast();
}
void CloseWindows() {
  app::Session<ui::GuiManager>().CloseAll();
}

// Each row is a state:
//   transitions   the events that it reacts to, and the state that each leads to
//   music         starts when the state begins; without it, the music goes on
//   enter, exit   called when the state begins and ends
//   routine       runs during the state
//   then          the state that follows immediately, without an event; the same one if the player stays
//
// What several states have in common is in their `base`, which may have a base itself. For example, `Shop` is based on
// `Screen`, and that on `Session`:
// - When the player enters the shop, `enter` of `Session` is called first, then that of `Screen`, then that of `Shop`.
//   `exit` is called in the reverse order.
// - The shop reacts to all events of the three rows. If two of them have the same event, that of `Shop` counts, or else
//   that of `Screen`. The same is true for the music.

namespace bases {

const StateRow Any = {.transitions = {{Event::StopGame, State::ConnectionLost},
                                      {Event::Reload, RestartWithOtherHero},
                                      {Event::RestartGame, State::Reloading}}};

// A hero has been chosen, and everything is loaded that they need.
const StateRow Session = {.base = &Any,
                          .transitions = {{Event::ShowShop, State::Shop},
                                          {Event::LoadLocation, State::LocationLoading},
                                          {Event::BossDefeated, AfterVictory},
                                          {Event::DefeatedByBoss, AfterDefeat}},
                          .enter = HideNotification};

// The hall and the screens around it. The hero may fight on in the dungeon behind them, and die there. Players learn of
// that when they go back into battle.
const StateRow Screen = {.base = &Session,
                         .music = GameSounds::PlayMusicMenu,
                         .transitions = {{Event::ShowHall, State::Menu},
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
                         .exit = HideResult};

const StateRow Victory = {.base = &Result, .enter = ShowVictory};

const StateRow Defeat = {.base = &Result,
                         .transitions = {{Event::Resurrect, Resurrect},
                                         {Event::ShowEquipment, LeaveResultFor<State::Equipment>},
                                         {Event::ShowSkills, LeaveResultFor<State::Skills>},
                                         {Event::ShowCraft, LeaveResultFor<State::Craft>}},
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
    // restart. Nothing else leads out of there, so this state has no base.
    {.state = State::ConnectionLost,
     .music = GameSounds::StopAllMusic,
     .transitions = {{Event::Reconnect, State::Reloading}},
     .enter = ShowWhyGameStopped},
    {.state = State::Reloading, .base = &bases::Any, .enter = RestartGame},

    // The dungeon
    {.state = State::Game,
     .base = &bases::Session,
     .music = PlayRunMusic,
     .transitions = {{Event::PlayerDeath, State::Death},
                     {Event::ShowHall, State::Menu},
                     {Event::OpenBag, OpenBag},
                     {Event::ShowEquipment, State::Equipment},
                     {Event::ShowArena, LeaveResult}},  // sent if the opponent there can't be loaded
     .enter = ShowIngame,
     .exit = HideIngame},

    // The hall and the screens around it
    {.state = State::Menu,
     .base = &bases::Screen,
     .transitions = {{Event::TermsAccepted, StayInHallIfOpen},
                     {Event::ShowHall, CloseWindowsInHall},  // and stay there
                     {Event::ShowCraft, State::Craft},
                     {Event::ShowTower, State::Tower},
                     {Event::ShowMaze, State::Maze},
                     {Event::ShowInvasionPortals, State::InvasionPortals},
                     {Event::ShowArena, State::Arena},
                     {Event::ShowWheel, State::Wheel}},
     .enter = ShowHall,
     .routine = ShowNews,
     .then = StayInHallIfOpen},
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
     .transitions = {{Event::NextFight, State::LocationLoading}},
     .enter = ShowScreen<ui::ArenaScreen>},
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
    {.state = State::InvasionPortalsVictory,
     .base = &bases::Result,
     .music = GameSounds::PlayMusicMenu,
     .enter = ShowPortalVictory},
    {.state = State::ArenaVictory, .base = &bases::Victory},

    // Defeats. After that by the boss of a dungeon, the player has to start the dungeon over.
    {.state = State::DefeatedByBoss, .base = &bases::Defeat},
    {.state = State::DefeatedByTower, .base = &bases::Defeat, .enter = ReportTowerTry},
    {.state = State::DefeatedByMaze, .base = &bases::Defeat, .transitions = {{Event::NextFight, TryMazeBossAgain}}},
    {.state = State::DefeatedByInvasionPortals, .base = &bases::Defeat},
    {.state = State::DefeatedByArena, .base = &bases::Defeat},
    {.state = State::Death, .base = &bases::Result, .music = GameSounds::PlayMusicMenu, .routine = ShowDeath},
};

}  // namespace flow
