#include "game/flow/States.h"

#include "engine/core/PerWorld.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/flow/Day.h"
#include "game/flow/FightResults.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/LoadingWatch.h"
#include "game/flow/Modes.h"
#include "game/flow/News.h"
#include "game/flow/NextFight.h"
#include "game/flow/OfflineProgress.h"
#include "game/flow/Session.h"
#include "game/flow/ShippedTables.h"
#include "game/flow/Startup.h"
#include "game/foundation/StateMachine.h"
#include "game/level/Level.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/ReplaceScenes.h"
#include "game/model/account/Data.h"
#include "game/model/tasks/Task.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Shop.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/arena/ArenaInterface.h"
#include "game/ui/screens/craft/CraftView.h"
#include "game/ui/screens/items/EquipmentInterface.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/places/InvasionPortalsInterface.h"
#include "game/ui/screens/places/MazeInterface.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/results/VictoryInterface.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/shop/ShopInterface.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/screens/tower/TowerInterface.h"
#include "game/ui/screens/wheel/WheelInterface.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
namespace events = app::events;
namespace states = app::states;
using presentation::MusicManager;

namespace {

// The table of states is at the end of this file. These are the functions that it calls. Those that return a string
// choose the next state. The others are called when a state is entered or left.

// Restarting the game, or telling the player that it can't go on

void ReplaceAll(const char* scene) {
  CancelLoading();
  CollectLoot();
  BeginTimeAway();
  App::Data().ForceSave();
  loading::GlobalLoadingQueue::Cancel();
  loading::ReplaceScenes(scene);
}
void StopGame() {
  const bool isError = !App::Service<LoadingWatch>().ShownError().empty();
  ReplaceAll(isError ? "Fault" : "ConnectionLost");
}
void RestartGame() {
  ReplaceAll("_LoaderScene");
}

// Whether the player has asked for another hero. They choose one after the restart.
engine::PerWorld<bool> wantsOtherHero;

const char* RestartWithOtherHero() {
  *wantsOtherHero = true;
  return states::Reloading;
}

// Start-up. A game started directly in a fight skips hero selection and the hall.

const char* AfterLogin() {
  return HasContentAddress() ? states::LoadBundles : states::Loading;
}
const char* AfterLoading() {
  if (App::StartOptions().StartsInFight()) return states::MenuLoading;
  const bool isNewPlayer = App::Data().Player().Characters().empty() && !App::StartOptions().hero;
  const bool choosesHero = isNewPlayer || *wantsOtherHero;
  *wantsOtherHero = false;
  return choosesHero ? states::CharacterSelection : states::MenuLoading;
}
const char* AfterMenuLoading() {
  return App::StartOptions().StartsInFight() ? states::LocationLoading : states::Menu;
}

// In the dungeon

void ShowIngame() {
  App::Service<presentation::SoundHandler>().ScaleSfx(1);
  App::Game().Player()->DeathProtection().UncoverRun();
  app::Session<ui::RunScreens>().ShowHud();
}
void HideIngame() {
  App::Game().Player()->DeathProtection().CoverRun();
  app::Session<ui::RunScreens>().HideHud();
}
// Bosses have their own music, which also plays after a resurrection.
void PlayRunMusic() {
  if (App::Game().Player()->IsInBossRoom())
    MusicManager::PlayBossFightMusic();
  else
    MusicManager::PlayBattleMusic();
  App::Game().Level()->RestartItemSounds();
}

// Players who can't change their gear yet see their skills instead.
const char* OpenBag() {
  App::Game().Gui()->ReportAction(app::actions::InventoryPressed);
  const bool canChangeGear = App::Service<app::Gates>().IsOpen(app::Gate::IsSlotInteractive);
  return canChangeGear ? states::Equipment : states::Skills;
}

// The result of a fight depends on the game mode.
const char* AfterVictory() {
  return RowOf(*App::Game().Location()).afterVictory;
}
const char* AfterDefeat() {
  return RowOf(*App::Game().Location()).afterDefeat;
}

// The hall and the screens around it

void ShowPlayerInterface() {
  App::Service<presentation::SoundHandler>().ScaleSfx(0.35f);
  App::Game().Gui()->ShowPlayerInterface();
  app::Session<shop::Shop>().Purchases.BeginDelivery();
}
// Also closes everything that was opened on top.
void HidePlayerInterface() {
  app::Session<shop::Shop>().Purchases.PauseDelivery();
  App::Game().Gui()->CloseAll();
  App::Game().Gui()->HidePlayerInterface();
}

template <class T>
void ShowScreen() {
  App::Game().Gui()->ShowPopup<T>();
}

void ShowHall() {
  CheckForNewDay();
  ShowScreen<ui::MenuView>();
  const bool hasReport = GrantOfflineProgress();
  if (!hasReport) App::Game().Gui()->ReportAction(app::actions::NoOfflineProgress);

  const bool mustAcceptTerms = ui::GDPRWindow::IsDue();
  if (mustAcceptTerms) ShowScreen<ui::GDPRWindow>();
  // The hall is still locked for new players. They only come here to accept the terms, and otherwise go into battle.
  const bool hasLeftHall = !mustAcceptTerms && App::Service<tutorial::Tutorial>().TryGoToBattle();
  if (!hasLeftHall) AskForNews();
}
const char* CloseWindowsInHall() {
  ui::GuiManager& gui = *App::Game().Gui();
  gui.CloseAbove(gui.GetWindow<ui::MenuView>());
  return stay;
}

const char* GoIntoBattle() {
  app::Game& game = App::Game();
  const bool canContinueRun = game.IsInLocation && game.Player()->IsAlive() && !game.Fight.IsWon();
  if (canContinueRun) return states::Game;
  // The run is over, so a new one begins. It takes place in the hero's dungeon, even if this was a special fight.
  if (game.IsInLocation) game.CustomLocation.reset();
  return states::LocationLoading;
}

void LeaveShop() {
  app::Session<shop::Shop>().Market.OnShopItemsViewed();
}

void ShowArena() {
  app::Game& game = App::Game();
  const bool isInArenaFight = game.IsInLocation && game.Location()->Opponent;
  if (isInArenaFight) {  // looking for another opponent abandons it
    game.CustomLocation.reset();
    EndRun();
  }
  ShowScreen<ui::ArenaInterface>();
}
const char* GoIntoArena() {
  App::Data().Hero().ReportDeed(model::Deed::FightInArena);
  return states::LocationLoading;
}

// In several states

void HideNotification() {
  App::Game().Gui()->HideNotification();
}
void CloseWindows() {
  App::Game().Gui()->CloseAll();
}
void KeepMusic() {}  // doesn't start that of the base

// A button whose view has the name of the event that it sends
constexpr std::pair<std::string_view, const char*> ButtonFor(const char* event) {
  return {event, event};
}

// What several states have in common. These are never entered themselves.
namespace bases {

constexpr const char* Any = "any";
constexpr const char* Session = "session";  // a hero has been chosen, and everything is loaded that they need
constexpr const char* Screen = "screen";    // the hall and the screens around it
constexpr const char* SkippedFight = "skipped fight";
constexpr const char* Victory = "victory";
constexpr const char* Defeat = "defeat";

}  // namespace bases

}  // namespace

// Each row is a state:
//   transitions   the events that it reacts to, and the state that each leads to
//   buttons       the names of its buttons, and the event that each sends
//   enter, exit   called when the state begins and ends
//   routine       runs during the state
//   then          the state that follows immediately, without an event
//
// A state also has the music, buttons and transitions of its base, unless it has its own for the same purpose. The
// base's `enter` is called before that of the state, and its `exit` after it.
const std::vector<StateRow> stateRows = {
    {.name = bases::Any,
     .transitions = {{events::StopGame, states::ConnectionLost},
                     {events::Reload, RestartWithOtherHero},
                     {events::RestartGame, states::Reloading}}},

    // Start-up
    {.name = states::Init, .base = bases::Any, .enter = InstallShippedTables, .then = states::Login},
    {.name = states::Login, .base = bases::Any, .enter = LogIn, .then = AfterLogin},
    {.name = states::LoadBundles, .base = bases::Any, .enter = LoadBundles, .then = states::Loading},
    {.name = states::Loading,
     .base = bases::Any,
     .transitions = {{events::LoadingComplete, AfterLoading}},
     .enter = LoadTables},
    {.name = states::CharacterSelection,
     .base = bases::Any,
     .transitions = {{events::CharacterSelected, states::MenuLoading}},
     .enter = LoadCharacterSelection,
     .exit = LeaveCharacterSelection},
    {.name = states::MenuLoading,
     .base = bases::Any,
     .transitions = {{events::MenuLoadingComplete, AfterMenuLoading}},
     .enter = LoadSession},
    // The event is sent at the end of loading, but before the loading screen disappears. So the player sees the dungeon
    // immediately.
    {.name = states::LocationLoading,
     .base = bases::Any,
     .transitions = {{events::LocationLoadingComplete, states::Game}},
     .enter = LoadLocation},

    // The end of the session. After a lost connection or an error, the player sees a message and decides when to
    // restart.
    {.name = states::ConnectionLost,
     .music = MusicManager::StopAllMusic,
     .buttons = {ButtonFor(events::Reconnect)},
     .transitions = {{events::Reconnect, states::Reloading}},
     .enter = StopGame},
    {.name = states::Reloading, .base = bases::Any, .enter = RestartGame},

    {.name = bases::Session,
     .base = bases::Any,
     .music = MusicManager::PlayMusicMenu,
     .transitions = {{events::ShowShop, states::Shop},
                     {events::LoadLocation, states::LocationLoading},
                     {events::BossDefeated, AfterVictory},
                     {events::DefeatedByBoss, AfterDefeat},
                     {events::PlayerDeath, states::Death}},
     .enter = HideNotification},

    // The dungeon
    {.name = states::Game,
     .base = bases::Session,
     .music = PlayRunMusic,
     .buttons = {{"settings_button", events::ShowHall}, {"equipment_button", events::ShowEquipment}},
     .transitions = {{events::ShowHall, states::Menu},
                     {events::ShowEquipment, OpenBag},
                     {events::ShowArena, states::Arena}},
     .enter = ShowIngame,
     .exit = HideIngame},

    // The hall and the screens around it. The hero may fight on in the dungeon behind them.
    {.name = bases::Screen,
     .base = bases::Session,
     .buttons = {{"back_button", events::Back},
                 {"equipment_button", events::ShowEquipment},
                 {"inventory_button", events::ShowInventory},
                 {"skills_button", events::ShowSkills}},
     .transitions = {{events::Back, states::Menu},
                     {events::GoIntoBattle, GoIntoBattle},
                     {events::ShowEquipment, states::Equipment},
                     {events::ShowInventory, states::Inventory},
                     {events::ShowSkills, states::Skills}},
     .enter = ShowPlayerInterface,
     .exit = HidePlayerInterface},
    {.name = states::Menu,
     .base = bases::Screen,
     .buttons = {{"go_into_battle_button", events::GoIntoBattle},
                 {"craft_button", events::ShowCraft},
                 {"tower_button", events::ShowTower},
                 {"maze_button", events::ShowMaze},
                 {"invasionportals_button", events::ShowInvasionPortals},
                 {"arena_button", events::ShowArena},
                 {"wheel_button", events::ShowWheel},
                 {"shop_button", events::ShowShop}},
     .transitions = {{events::Back, CloseWindowsInHall},
                     {events::ShowCraft, states::Craft},
                     {events::ShowTower, states::Tower},
                     {events::ShowMaze, states::Maze},
                     {events::ShowInvasionPortals, states::InvasionPortals},
                     {events::ShowArena, states::Arena},
                     {events::ShowWheel, states::Wheel}},
     .enter = ShowHall,
     .routine = ShowNews},
    {.name = states::Equipment, .base = bases::Screen, .enter = ShowScreen<ui::EquipmentInterface>},
    {.name = states::Inventory, .base = bases::Screen, .enter = ShowScreen<ui::InventoryInterface>},
    {.name = states::Skills, .base = bases::Screen, .enter = ShowScreen<ui::SkillsInterface>},
    {.name = states::Craft, .base = bases::Screen, .enter = ShowScreen<ui::CraftView>},
    {.name = states::Shop,
     .base = bases::Screen,
     .music = MusicManager::PlayMusicShop,
     .enter = ShowScreen<ui::ShopInterface>,
     .exit = LeaveShop},
    {.name = states::Tower,
     .base = bases::Screen,
     .transitions = {{events::GoIntoTower, GoToNextFloor}, {events::BlitzTower, states::TowerBlitz}},
     .enter = ShowScreen<ui::TowerInterface>},
    {.name = states::Maze,
     .base = bases::Screen,
     .transitions = {{events::GoIntoMaze, states::LocationLoading}, {events::BlitzMaze, states::MazeBlitz}},
     .enter = ShowScreen<ui::MazeInterface>},
    {.name = states::InvasionPortals,
     .base = bases::Screen,
     .transitions = {{events::GoIntoPortal, states::LocationLoading}},
     .enter = ShowScreen<ui::InvasionPortalsInterface>},
    {.name = states::Arena,
     .base = bases::Screen,
     .transitions = {{events::GoIntoArena, GoIntoArena}},
     .enter = ShowArena},
    {.name = states::Wheel, .base = bases::Screen, .enter = ShowScreen<ui::WheelInterface>},

    // Skipped fights
    {.name = bases::SkippedFight,
     .base = bases::Session,
     .buttons = {ButtonFor(events::VictoryNext)},
     .exit = CloseWindows},
    {.name = states::TowerBlitz,
     .base = bases::SkippedFight,
     .transitions = {{events::VictoryNext, states::Tower}},
     .enter = ShowTowerBlitz},
    {.name = states::MazeBlitz,
     .base = bases::SkippedFight,
     .transitions = {{events::VictoryNext, states::Maze}},
     .enter = ShowMazeBlitz},

    // Victories
    {.name = bases::Victory,
     .base = bases::Session,
     .music = KeepMusic,
     .buttons = {ButtonFor(events::VictoryBack), ButtonFor(events::VictoryNext)},
     .enter = ShowVictory,
     .exit = HideResult},
    {.name = states::BossVictory,
     .base = bases::Victory,
     .transitions = {{events::VictoryNext, GoToNextDungeon}, {events::VictoryBack, GoToHall}},
     .enter = EndResurrectionCooldown},
    {.name = states::TowerVictory,
     .base = bases::Victory,
     .transitions = {{events::VictoryNext, GoToNextFloor}, {events::VictoryBack, GoToModeScreen}}},
    {.name = states::MazeVictory,
     .base = bases::Victory,
     .transitions = {{events::VictoryNext, GoToNextMazeBoss}, {events::VictoryBack, GoToModeScreen}}},
    {.name = states::InvasionPortalsVictory,
     .base = bases::Session,
     .transitions = {{events::PortalVictoryNext, GoToModeScreen}},
     .enter = ShowPortalVictory,
     .exit = HideResult},
    {.name = states::ArenaVictory, .base = bases::Victory, .transitions = {{events::VictoryBack, GoToModeScreen}}},

    // Defeats. The result screen only has those of the buttons that make sense for its game mode.
    {.name = bases::Defeat,
     .base = bases::Session,
     .music = KeepMusic,
     .buttons = {ButtonFor(events::DefeatRetry),
                 ButtonFor(events::DefeatResume),
                 ButtonFor(events::DefeatBack),
                 {"equipment_button", events::ShowEquipment},
                 {"skills_button", events::ShowSkills},
                 {"craft_button", events::ShowCraft}},
     .transitions = {{events::DefeatResurrect, Resurrect},
                     {events::DefeatResume, states::LocationLoading},
                     {events::ShowEquipment, states::Equipment},
                     {events::ShowSkills, states::Skills},
                     {events::ShowCraft, states::Craft}},
     .enter = ShowDefeat,
     .exit = EndDefeat},
    // `DefeatResume` starts the dungeon from its beginning: the player can't retry just the boss.
    {.name = states::DefeatedByBoss, .base = bases::Defeat},
    {.name = states::DefeatedByTower,
     .base = bases::Defeat,
     .transitions = {{events::DefeatRetry, states::LocationLoading}, {events::DefeatBack, GoToModeScreen}},
     .enter = ReportTowerTry},
    {.name = states::DefeatedByMaze,
     .base = bases::Defeat,
     .transitions = {{events::DefeatRetry, TryMazeBossAgain}, {events::DefeatBack, GoToModeScreen}}},
    {.name = states::DefeatedByInvasionPortals,
     .base = bases::Defeat,
     .transitions = {{events::DefeatBack, GoToModeScreen}}},
    {.name = states::DefeatedByArena, .base = bases::Defeat, .transitions = {{events::DefeatBack, GoToModeScreen}}},
    {.name = states::Death,
     .base = bases::Session,
     .buttons = {{"end_game_button", events::LoadLocation}},
     .routine = ShowDeath,
     .exit = EndDefeat},
};

}  // namespace flow
