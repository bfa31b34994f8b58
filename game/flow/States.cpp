#include "game/flow/States.h"

#include "engine/core/PerWorld.h"
#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/flow/Day.h"
#include "game/flow/GameFlow.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/Modes.h"
#include "game/flow/News.h"
#include "game/flow/OfflineProgress.h"
#include "game/flow/Session.h"
#include "game/flow/ShippedTables.h"
#include "game/flow/Startup.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/ReplaceScenes.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/model/tasks/Task.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Advertisements.h"
#include "game/shop/Shop.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/arena/ArenaInterface.h"
#include "game/ui/screens/craft/CraftView.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/NotificationsView.h"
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
#include "game/world/level/Level.h"

namespace flow {

using app::App;
namespace events = app::events;
namespace states = app::states;
using engine::Translate;
using presentation::MusicManager;

namespace {

// Leaves the session. Saves the hero's winnings first.

void ReplaceAll(const char* scene) {
  CancelLoading();
  CollectLoot();
  BeginTimeAway();
  App::Data().ForceSave();
  loading::GlobalLoadingQueue::Cancel();
  loading::ReplaceScenes(scene);
}
void LoseConnection() {
  ReplaceAll(GameFlow::Instance().LoadingError().empty() ? "ConnectionLost" : "Fault");
}
void RestartGame() {
  ReplaceAll("_LoaderScene");
}

// Set when the player leaves the session on purpose: they may then choose another hero.
engine::PerWorld<bool> wantsHeroSelection;

const char* ReturnToHeroSelection() {
  *wantsHeroSelection = true;
  return states::Reloading;
}

// Start-up. A game started directly in a fight skips hero selection and the hall.

const char* AfterLogin() {
  return HasContentAddress() ? states::LoadBundles : states::Loading;
}
const char* AfterLoading() {
  if (App::StartOptions().StartsInFight()) return states::MenuLoading;
  const bool isNew = !App::StartOptions().hero && App::Data().Player().Characters().empty();
  return std::exchange(*wantsHeroSelection, false) || isNew ? states::CharacterSelection : states::MenuLoading;
}
const char* AfterMenuLoading() {
  return App::StartOptions().StartsInFight() ? states::LocationLoading : states::Menu;
}

// Each game mode has its own states for the end of a fight.

const char* AfterVictory() {
  return RowOf(*App::Game().Location()).won;
}
const char* AfterDefeat() {
  return RowOf(*App::Game().Location()).killedByBoss;
}
const char* AfterDeath() {
  return RowOf(*App::Game().Location()).killed;
}

void HideNotification() {
  App::Game().Gui()->HideNotification();
}

// In the dungeon

void ShowIngame() {
  App::Service<presentation::SoundHandler>().ScaleSfx(1);
  App::Game().Player()->SetRunVisible(true);
  app::Session<ui::RunScreens>().ShowIngame();
}
void HideIngame() {
  App::Game().Player()->SetRunVisible(false);
  app::Session<ui::RunScreens>().HideIngame();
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
  App::Game().Gui()->ReportAction(app::actions::BagPressed);
  return App::Service<app::Gates>().IsOpen(app::Gate::IsSlotInteractive) ? states::Equipment : states::Skills;
}

// Between runs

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

// Returns to the current run. If the hero is dead or the fight is won, the dungeon starts over.
const char* GoIntoBattle() {
  app::Game& game = App::Game();
  if (game.IsInLocation && game.Player()->IsAlive() && !game.Fight.IsWon()) return states::Game;
  if (game.IsInLocation) game.CustomLocation.reset();
  return states::LocationLoading;
}

// New terms must be accepted before anything else.
void ShowHall() {
  CheckForNewDay();
  ShowScreen<ui::MenuView>();
  if (!GrantOfflineProgress()) App::Game().Gui()->ReportAction(app::actions::NoOfflineProgress);
  if (ui::GDPRWindow::IsDue())
    ShowScreen<ui::GDPRWindow>();
  else if (App::Service<tutorial::Tutorial>().TryGoToBattle())
    return;
  AskForNews();
}
const char* ClearHall() {
  ui::GuiManager& gui = *App::Game().Gui();
  gui.CloseAbove(gui.GetWindow<ui::MenuView>());
  return stay;
}

void LeaveShop() {
  app::Session<shop::Shop>().Market.OnShopItemsViewed();
}

// After a fight in a mode other than the dungeon. The next fight is in the dungeon again.
const char* ReturnHome() {
  const char* home = RowOf(*App::Game().Location()).home;
  App::Game().CustomLocation.reset();
  App::Game().IsInLocation = false;
  return home;
}

const char* GoToNextFloor() {
  const config::TowerLocation* next = app::Session<model::Tower>().NextFloor();
  if (!next) return ReturnHome();
  App::Game().CustomLocation = std::make_shared<config::TowerLocation>(*next);
  return states::LocationLoading;
}
const char* GoToNextMazeBoss() {
  const auto& bosses = app::Session<model::Maze>().Bosses();
  const int next = App::Game().Location()->Index + 1;
  if (next == static_cast<int>(bosses.size())) return ReturnHome();
  App::Game().CustomLocation = std::make_shared<config::MazeLocation>(bosses[static_cast<size_t>(next)], next);
  return states::LocationLoading;
}

// Looking for another opponent abandons the current fight.
void EnterArena() {
  app::Game& game = App::Game();
  if (game.IsInLocation && game.Location()->Opponent) {
    game.CustomLocation.reset();
    EndRun();
  }
  ShowScreen<ui::ArenaInterface>();
}
const char* GoIntoArena() {
  App::Data().Hero().ReportDeed(model::Deed::FightInArena);
  return states::LocationLoading;
}

// Rewards for a skipped fight are shown like those of any victory.

void ShowBlitz(model::Loot won, std::string_view message) {
  App::Data().ForceSave();
  App::Game().Gui()->ShowPopup<ui::VictoryInterface>(model::VictoryReward{.Loot = std::move(won)}, message);
}
void ShowTowerBlitz() {
  const model::LootRecipient recipient = App::Game().Player()->LootRecipient();
  ShowBlitz(app::Session<model::Tower>().DoBlitz(recipient),
            Translate("uilabel_victoryview_towerblitzresultwindowmessage"));
}
void ShowMazeBlitz() {
  model::Maze& maze = app::Session<model::Maze>();
  const int boss = App::Game().Gui()->GetWindow<ui::MazeInterface>().Chosen();
  const model::LootRecipient recipient = App::Game().Player()->LootRecipient();
  const config::MazeLocation skipped(maze.Bosses().at(static_cast<size_t>(boss)), boss);
  ShowBlitz(maze.BlitzBoss(boss, recipient),
            Translate("uilabel_victoryview_bossslainformat", skipped.EnemyName(), Translate(skipped.LocaleID)));
}
void CloseWindows() {
  App::Game().Gui()->CloseAll();
}

// Victories

void ShowVictory() {
  App::Data().ForceSave();
  const config::DungeonLocation& location = *App::Game().Location();
  ui::Victory victory = RowOf(location).victory;
  // If there is another dungeon, this victory has made it available.
  const bool isLastDungeon =
      location.Mode == config::Mode::Dungeons && location.Index == App::Data().Hero().AvailableLocation();
  if (isLastDungeon) victory.next = "uilabel_victoryview_button_again";
  app::Session<ui::RunScreens>().ShowVictoryScreen(victory);
}
void HideResult() {
  app::Session<ui::RunScreens>().HideResult();
}
// After beating a boss, the player doesn't have to wait for the next resurrection.
void AllowResurrection() {
  app::Session<shop::Advertisements>().Resurrection.ResetTimer();
}
void ChooseNextDungeon() {
  model::Character& hero = App::Data().Hero();
  hero.SetCurrentLocation(hero.AvailableLocation());
}
const char* GoToNextDungeon() {
  ChooseNextDungeon();
  return states::LocationLoading;
}
// The next battle starts a new dungeon, so nothing of this one may continue behind the hall.
const char* GoToHall() {
  ChooseNextDungeon();
  App::Game().CustomLocation.reset();
  EndRun();
  return states::Menu;
}
// The reward is waiting at the portals, so there is no result screen.
void ShowSlainBoss() {
  App::Data().ForceSave();
  app::Session<ui::RunScreens>().ShowEndOfFight([] { App::FSM().Event(events::PortalVictoryNext); });
}

// Defeats

void ShowDefeat() {
  App::Data().ForceSave();
  app::Session<ui::RunScreens>().ShowDefeatScreen(RowOf(*App::Game().Location()).defeat);
  world::Level& level = *App::Game().Level();
  level.OnPlayerDefeated();
  const std::string boss = level.Boss() ? level.Boss()->Id() : "";
  App::Data().Context().analytics.ReportEvent("boss_fight_lost", {{"boss_id", boss}});
}
// Leaving the defeat screen rules out a resurrection.
void EndDefeat() {
  HideResult();
  App::Game().Fight.GiveUp();
}
// The hero comes back without buffs, so the HUD must not show any.
const char* Resurrect() {
  App::Game().Level()->ResurrectPlayer();
  app::Session<ui::RunScreens>().Ingame().View<ui::NotificationsView>().HideAllInteractiveItemNearNotifications();
  return states::Game;
}
void ReportTowerTry() {
  const int floor = app::Session<model::Tower>().MaxCompletedFloorIndex();
  App::Data().Context().analytics.ReportEvent("tower_try", {{"floor", floor}});
}
const char* TryMazeBossAgain() {
  const int boss = App::Game().Location()->Index + 1;
  App::Data().Context().analytics.ReportEvent("maze_boss_try", {{"location", boss}});
  return states::LocationLoading;
}

// A dead hero restarts the dungeon after a while, or sooner if the player wants to.
engine::Routine RiseAfterDeath(engine::Component&) {
  co_await engine::RealSeconds(2);
  app::Session<ui::RunScreens>().ShowDeath();
  co_await engine::RealSeconds(6);
  App::FSM().Event(events::LoadLocation);
}

void KeepMusic() {}

// Bases shared by several states. They are never entered themselves.
namespace bases {

constexpr const char* State = "State";
constexpr const char* Offline = "OfflineState";                // during a session
constexpr const char* InfoAccessible = "InfoAccessibleState";  // between runs
constexpr const char* Blitz = "BlitzState";
constexpr const char* BaseVictory = "BaseVictoryState";
constexpr const char* BaseDefeatedByX = "BaseDefeatedByXState";

}  // namespace bases

}  // namespace

const std::vector<StateRow> stateRows = {
    // Start-up
    {.name = bases::State,
     .transitions = {{events::ConnectionLost, states::ConnectionLost},
                     {events::Reload, ReturnToHeroSelection},
                     {events::RestartGame, states::Reloading}}},
    {.name = states::Init, .base = bases::State, .enter = InstallShippedTables, .then = states::Login},
    {.name = states::Login, .base = bases::State, .enter = LogIn, .then = AfterLogin},
    {.name = states::LoadBundles, .base = bases::State, .enter = LoadBundles, .then = states::Loading},
    {.name = states::Loading,
     .base = bases::State,
     .transitions = {{events::LoadingComplete, AfterLoading}},
     .enter = LoadTables},
    {.name = states::CharacterSelection,
     .base = bases::State,
     .transitions = {{events::CharacterSelected, states::MenuLoading}},
     .enter = LoadCharacterSelection,
     .exit = LeaveCharacterSelection},
    {.name = states::MenuLoading,
     .base = bases::State,
     .transitions = {{events::MenuLoadingComplete, AfterMenuLoading}},
     .enter = LoadSession},
    // This state is left before the loading queue completes, so that the fight is already there when the loading screen
    // disappears.
    {.name = states::LocationLoading,
     .base = bases::State,
     .transitions = {{events::LocationLoadingComplete, states::Game}},
     .enter = LoadLocation},

    // These states end the session. After a lost connection or an error, the player sees a message and decides when to
    // restart.
    {.name = states::ConnectionLost,
     .music = MusicManager::StopAllMusic,
     .buttons = {{events::SendRequestSuccess, events::SendRequestSuccess}},  // the button that reconnects
     .transitions = {{events::SendRequestSuccess, states::Reloading}},
     .enter = LoseConnection},
    {.name = states::Reloading, .base = bases::State, .enter = RestartGame},

    // During a session: menus, the dungeon and the end of a run
    {.name = bases::Offline,
     .base = bases::State,
     .music = MusicManager::PlayMusicMenu,
     .transitions = {{events::ShowShop, states::Shop},
                     {events::LoadLocation, states::LocationLoading},
                     {events::BossDefeated, AfterVictory},
                     {events::DefeatedByBoss, AfterDefeat},
                     {events::PlayerDeath, AfterDeath}},
     .enter = HideNotification},
    {.name = states::Game,
     .base = bases::Offline,
     .music = PlayRunMusic,
     .buttons = {{"settings_button", events::ShowHall}, {"equipment_button", events::ShowEquipment}},
     .transitions = {{events::ShowHall, states::Menu},
                     {events::ShowEquipment, OpenBag},
                     {events::ShowArena, states::Arena}},
     .enter = ShowIngame,
     .exit = HideIngame},

    // Between runs. A run in progress continues behind the screens.
    {.name = bases::InfoAccessible,
     .base = bases::Offline,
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
     .base = bases::InfoAccessible,
     .buttons = {{"go_into_battle_button", events::GoIntoBattle},
                 {"craft_button", events::ShowCraft},
                 {"tower_button", events::ShowTower},
                 {"maze_button", events::ShowMaze},
                 {"invasionportals_button", events::ShowInvasionPortals},
                 {"arena_button", events::ShowArena},
                 {"wheel_button", events::ShowWheel},
                 {"shop_button", events::ShowShop}},
     .transitions = {{events::Back, ClearHall},
                     {events::ShowCraft, states::Craft},
                     {events::ShowTower, states::Tower},
                     {events::ShowMaze, states::Maze},
                     {events::ShowInvasionPortals, states::InvasionPortals},
                     {events::ShowArena, states::Arena},
                     {events::ShowWheel, states::Wheel}},
     .enter = ShowHall,
     .routine = ShowNews},
    {.name = states::Equipment, .base = bases::InfoAccessible, .enter = ShowScreen<ui::EquipmentInterface>},
    {.name = states::Inventory, .base = bases::InfoAccessible, .enter = ShowScreen<ui::InventoryInterface>},
    {.name = states::Skills, .base = bases::InfoAccessible, .enter = ShowScreen<ui::SkillsInterface>},
    {.name = states::Craft, .base = bases::InfoAccessible, .enter = ShowScreen<ui::CraftView>},
    {.name = states::Shop,
     .base = bases::InfoAccessible,
     .music = MusicManager::PlayMusicShop,
     .enter = ShowScreen<ui::ShopInterface>,
     .exit = LeaveShop},
    {.name = states::Tower,
     .base = bases::InfoAccessible,
     .transitions = {{events::GoIntoTower, GoToNextFloor}, {events::BlitzTower, states::TowerBlitz}},
     .enter = ShowScreen<ui::TowerInterface>},
    {.name = states::Maze,
     .base = bases::InfoAccessible,
     .transitions = {{events::GoIntoMaze, states::LocationLoading}, {events::BlitzMaze, states::MazeBlitz}},
     .enter = ShowScreen<ui::MazeInterface>},
    {.name = states::InvasionPortals,
     .base = bases::InfoAccessible,
     .transitions = {{events::GoIntoPortal, states::LocationLoading}},
     .enter = ShowScreen<ui::InvasionPortalsInterface>},
    {.name = states::Arena,
     .base = bases::InfoAccessible,
     .transitions = {{events::GoIntoArena, GoIntoArena}},
     .enter = EnterArena},
    {.name = states::Wheel, .base = bases::InfoAccessible, .enter = ShowScreen<ui::WheelInterface>},

    // Skipped fights
    {.name = bases::Blitz,
     .base = bases::Offline,
     .buttons = {{events::VictoryNext, events::VictoryNext}},
     .exit = CloseWindows},
    {.name = states::TowerBlitz,
     .base = bases::Blitz,
     .transitions = {{events::VictoryNext, states::Tower}},
     .enter = ShowTowerBlitz},
    {.name = states::MazeBlitz,
     .base = bases::Blitz,
     .transitions = {{events::VictoryNext, states::Maze}},
     .enter = ShowMazeBlitz},

    // Victories
    {.name = bases::BaseVictory,
     .base = bases::Offline,
     .music = KeepMusic,
     .buttons = {{events::VictoryBack, events::VictoryBack}, {events::VictoryNext, events::VictoryNext}},
     .enter = ShowVictory,
     .exit = HideResult},
    {.name = states::BossVictory,
     .base = bases::BaseVictory,
     .transitions = {{events::VictoryNext, GoToNextDungeon}, {events::VictoryBack, GoToHall}},
     .enter = AllowResurrection},
    {.name = states::TowerVictory,
     .base = bases::BaseVictory,
     .transitions = {{events::VictoryNext, GoToNextFloor}, {events::VictoryBack, ReturnHome}}},
    {.name = states::MazeVictory,
     .base = bases::BaseVictory,
     .transitions = {{events::VictoryNext, GoToNextMazeBoss}, {events::VictoryBack, ReturnHome}}},
    {.name = states::InvasionPortalsVictory,
     .base = bases::Offline,
     .transitions = {{events::PortalVictoryNext, ReturnHome}},
     .enter = ShowSlainBoss,
     .exit = HideResult},
    {.name = states::ArenaVictory, .base = bases::BaseVictory, .transitions = {{events::VictoryBack, ReturnHome}}},

    // Defeats
    {.name = bases::BaseDefeatedByX,
     .base = bases::Offline,
     .music = KeepMusic,
     .buttons = {{events::DefeatRetry, events::DefeatRetry},
                 {events::DefeatResume, events::DefeatResume},
                 {events::DefeatBack, events::DefeatBack},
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
    // Resuming starts the whole dungeon over: the player can't retry just the boss.
    {.name = states::DefeatedByBoss, .base = bases::BaseDefeatedByX},
    {.name = states::DefeatedByTower,
     .base = bases::BaseDefeatedByX,
     .transitions = {{events::DefeatRetry, states::LocationLoading}, {events::DefeatBack, ReturnHome}},
     .enter = ReportTowerTry},
    {.name = states::DefeatedByMaze,
     .base = bases::BaseDefeatedByX,
     .transitions = {{events::DefeatRetry, TryMazeBossAgain}, {events::DefeatBack, ReturnHome}}},
    {.name = states::DefeatedByInvasionPortals,
     .base = bases::BaseDefeatedByX,
     .transitions = {{events::DefeatBack, ReturnHome}}},
    {.name = states::DefeatedByArena,
     .base = bases::BaseDefeatedByX,
     .transitions = {{events::DefeatBack, ReturnHome}}},
    {.name = states::Death,
     .base = bases::Offline,
     .buttons = {{"end_game_button", events::LoadLocation}},
     .routine = RiseAfterDeath,
     .exit = EndDefeat},
};

}  // namespace flow
