#include "game/flow/States.h"

#include "engine/core/PerWorld.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/flow/Day.h"
#include "game/flow/Events.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/Session.h"
#include "game/flow/TimeAway.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/SceneLoaderWithCallbacks.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Shop.h"
#include "game/shop/offers/SpecialOffers.h"
#include "game/shop/videos/Advertisements.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/craft/CraftView.h"
#include "game/ui/screens/items/EquipmentInterface.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/offers/SpecialOfferView.h"
#include "game/ui/screens/places/InvasionPortalsInterface.h"
#include "game/ui/screens/places/MazeInterface.h"
#include "game/ui/screens/results/VictoryInterface.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/shop/ShopInterface.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/screens/tower/TowerInterface.h"
#include "game/world/level/Level.h"

namespace flow {

using app::App;
using loading::SceneLoaderWithCallbacks;
using presentation::MusicManager;

namespace {

// Whoever replaces everything keeps first what was won.
void EndSession() {
  CancelLoad();
  CollectLoot();
  LeaveHero();
  App::Data().ForceSave();
}
void StartAnew() {
  EndSession();
  SceneLoaderWithCallbacks::LoadInit();
}
void LoseConnection() {
  EndSession();
  SceneLoaderWithCallbacks::LoadConnectionLost();
}
// Who leaves the session of his own will may play another hero.
engine::PerWorld<bool> wantsToChoose;

void ReturnToChoice() {
  *wantsToChoose = true;
  StartAnew();
}
const char* Reconnect() {
  StartAnew();
  return stay;
}

// The way in. Who starts right in a dungeon passes by the choice of the hero and the hall.

const char* AfterLoading() {
  if (App::Start().IsStraightIn()) return "MenuLoadingState";
  const bool isNew = !App::Start().hero && App::Data().Player().Characters().empty();
  return std::exchange(*wantsToChoose, false) || isNew ? "CharacterSelectionState" : "MenuLoadingState";
}
const char* AfterMenuLoading() {
  return App::Start().IsStraightIn() ? "LocationLoadingState" : "MenuState";
}

// In a session

void KeepMusic() {}

template <class T>
bool IsIn() {
  return dynamic_cast<const T*>(App::Game().Location()) != nullptr;
}

void ReportWithoutLocation(const char* event) {
  if (App::Game().Location()) return;
  LOG_ERROR("OfflineState - {} has been called but App.Game.Location isn't MazeLocation nor DungeonLocation", event);
}

const char* AfterVictory() {
  ReportWithoutLocation("BossDefeated");
  if (IsIn<config::ArenaLocation>()) return "ArenaVictoryState";
  if (IsIn<config::MazeLocation>()) return "MazeVictoryState";
  if (IsIn<config::InvasionPortalsLocation>()) return "InvasionPortalsVictoryState";
  return "BossVictoryState";
}

const char* AfterDefeat() {
  ReportWithoutLocation("BossWon");
  if (IsIn<config::ArenaLocation>()) return "DefeatedByArenaState";
  if (IsIn<config::MazeLocation>()) return "DefeatedByMazeState";
  if (IsIn<config::InvasionPortalsLocation>()) return "DefeatedByInvasionPortalsState";
  return "DefeatedByBossState";
}

const char* AfterDeath() {
  return IsIn<config::TowerLocation>() ? "DefeatedByTowerState" : "DeathState";
}

// Between the runs

void SetNoise(float share) {
  App::Service<presentation::SoundHandler>().SetSfxVolume(share * presentation::SoundHandler::GetSfxVolume(), true);
}
void ShowPlayerInterface() {
  SetNoise(0.35f);
  App::Game().Gui()->ShowPlayerInterface();
  App::Game().Services.Get<shop::Shop>().Purchases.BeginDelivery();
}
// The screen leaves with all that was opened over it.
void HidePlayerInterface() {
  App::Game().Services.Get<shop::Shop>().Purchases.PauseDelivery();
  App::Game().Gui()->CloseAll();
  App::Game().Gui()->HidePlayerInterface();
}
template <class T>
void ShowScreen() {
  App::Game().Gui()->ShowPopup<T>();
}

const char* GoIntoBattle() {
  const bool isDead = App::Game().IsInLocation && !App::Game().Player()->IsAlive();
  if (isDead) App::Game().CustomLocation.reset();
  return App::Game().IsInLocation && !isDead ? "GameState" : "LocationLoadingState";
}

const char* ClearHall() {
  ui::GuiManager& gui = *App::Game().Gui();
  gui.CloseAbove(gui.Screen<ui::MenuView>());
  return stay;
}

// New papers come before everything else.
void ShowHall() {
  LookAtDay();
  ShowScreen<ui::MenuView>();
  if (!PayTimeAway()) App::Game().Gui()->Tell("hide_offline_result");
  if (ui::GDPRWindow::IsDue()) ShowScreen<ui::GDPRWindow>();
}

void LeaveShop() {
  App::Game().Services.Get<shop::Shop>().Market.OnShopItemsViewed();
}

// One a session, and only when the hall has nothing else to say. Who was made for this start could not keep it.
engine::Routine ShowOffer(engine::Component&) {
  ui::GuiManager& gui = *App::Game().Gui();
  while (gui.Top() != &gui.Screen<ui::MenuView>()) co_await engine::NextFrame();
  auto& offers = App::Game().Services.Get<shop::SpecialOffers>();
  const bool isDue =
      !offers.WasOfferTaken() && !App::Start().IsStraightIn() && App::Game().Services.Get<shop::Shop>().IsStoreOpen();
  if (const config::SpecialProductsMap* product = isDue ? offers.TakeOffer() : nullptr)
    gui.ShowPopup<ui::SpecialOfferView>(*product);
  else
    gui.Tell("special_offer_on_close");
}

// In the dungeon

// Who may not change his gear yet is shown his skills.
const char* OpenBag() {
  App::Game().Gui()->Tell("ingame_equipment_button_pressed");
  return App::Service<app::Gates>().IsOpen(app::Gate::IsSlotInteractive) ? "EquipmentState" : "SkillsState";
}

void ShowIngame() {
  SetNoise(1);
  App::Game().Gui()->ShowIngame();
}
void HideIngame() {
  App::Game().Gui()->HideIngame();
}
void HideResult() {
  App::Game().Gui()->HideResult();
}

// From a fight beside the road, which is over. The next one is in the dungeon again.
const char* LeaveForHall() {
  App::Game().CustomLocation.reset();
  App::Game().IsInLocation = false;
  return "MenuState";
}

// What was won without a fight is shown like any victory.
void ShowBlitz(model::Spoils won, ui::AfterBattleModes mode) {
  App::Data().ForceSave();
  App::Game().Gui()->ShowPopup<ui::VictoryInterface>(std::move(won), mode);
}
void ShowTowerBlitz() {
  const model::Finder finder = App::Game().Player()->LootFinder();
  ShowBlitz({.Treasure = App::Game().Services.Get<model::Tower>().DoBlitz(finder)}, ui::AfterBattleModes::TowerBlitz);
}
void ShowMazeBlitz() {
  ShowBlitz(std::exchange(App::Game().Balance().Spoils, {}), ui::AfterBattleModes::MazeBlitz);
}
void CloseWindows() {
  App::Game().Gui()->CloseAll();
}

const char* ReturnToTower() {
  LeaveForHall();
  return "TowerState";
}

const char* GoToNextFloor() {
  const config::TowerLocation* next = App::Game().Services.Get<model::Tower>().NextFloor();
  if (!next) return ReturnToTower();
  App::Game().CustomLocation = std::make_shared<config::TowerLocation>(*next);
  return "LocationLoadingState";
}

const char* ReturnToMaze() {
  LeaveForHall();
  return "MazeState";
}
const char* GoToNextMazeBoss() {
  const auto& bosses = App::Game().Services.Get<model::Maze>().Bosses();
  const int next = App::Game().Location()->Index + 1;
  if (next == static_cast<int>(bosses.size())) return ReturnToMaze();
  App::Game().CustomLocation = std::make_shared<config::MazeLocation>(bosses[static_cast<size_t>(next)], next);
  return "LocationLoadingState";
}

const char* ReturnToPortals() {
  LeaveForHall();
  return "InvasionPortalsState";
}
// His reward waits at the portals, so there is no result to be shown.
void LookAtSlainBoss() {
  App::Data().ForceSave();
  App::Game().Gui()->ShowEndOfFight([] { App::FSM().Event(events::GoToMenu); });
}

void ShowVictory() {
  App::Data().ForceSave();
  App::Game().Gui()->ShowVictoryScreen(std::exchange(App::Game().Balance().Spoils, {}));
}
void ChooseNextDungeon() {
  model::Character& hero = App::Data().Hero();
  hero.SetCurrentLocation(hero.AvailableLocation());
}
// Who has beaten a boss need not wait to get up from the next.
void AllowResurrection() {
  App::Game().Services.Get<shop::Advertisements>().Resurrection.ResetTimer();
}
const char* GoToNextDungeon() {
  ChooseNextDungeon();
  return "LocationLoadingState";
}
// The next battle begins a dungeon: nothing of this one goes on behind the hall.
const char* GoToHall() {
  ChooseNextDungeon();
  App::Game().CustomLocation.reset();
  UnloadLevel();
  return "MenuState";
}

// Who turns to something else will not be called back to life.
void EndDefeat() {
  HideResult();
  App::Game().Fight.GiveUp();
}
void CountTry() {
  const int floor = App::Game().Services.Get<model::Tower>().MaxCompletedFloorIndex();
  App::Data().Context().analytics.Did("tower_try", {{"floor", std::to_string(floor)}});
}
const char* TryMazeBossAgain() {
  const int boss = App::Game().Location()->Index + 1;
  App::Data().Context().analytics.Did("maze_boss_try", {{"location", std::to_string(boss)}});
  return "LocationLoadingState";
}
void ShowDefeat() {
  App::Data().ForceSave();
  App::Game().Gui()->ShowDefeatScreen();
  App::Game().Level()->OnPlayerDefeated();
}
const char* Resurrect() {
  App::Game().Level()->ResurrectPlayer();
  return "GameState";
}

// The dead hero begins the dungeon anew after a while, sooner if the player wants it.
engine::Routine RiseAfterDeath(engine::Component&) {
  co_await engine::RealSeconds(2);
  App::Game().Gui()->ShowDeath();
  co_await engine::RealSeconds(6);
  App::FSM().Event(events::LoadLocation);
}

}  // namespace

const std::vector<StateRow> states = {
    // The start
    {.name = "State", .answers = {{events::ConnectionLost, "ConnectionLostState"}, {events::Reconnect, Reconnect}}},
    {.name = "InitState", .base = "State", .enter = TakeShippedTables, .then = "LoginState"},
    {.name = "LoginState", .base = "State", .enter = LogIn, .then = "LoadingState"},
    {.name = "LoadingState",
     .base = "State",
     .answers = {{events::LoadingComplete, AfterLoading}},
     .enter = LoadTables},
    {.name = "CharacterSelectionState",
     .base = "State",
     .answers = {{events::CharacterSelected, "MenuLoadingState"}},
     .enter = LoadCharacterSelection,
     .exit = LeaveCharacterSelection},
    {.name = "MenuLoadingState",
     .base = "State",
     .answers = {{events::MenuLoadingComplete, AfterMenuLoading}},
     .enter = LoadSession},
    // It tells of its end before its queue does, so that the fight is there when the loading screen goes.
    {.name = "LocationLoadingState",
     .base = "State",
     .answers = {{events::LocationLoadingComplete, "GameState"}},
     .enter = LoadLocation},

    // Leave everything behind. Of a lost connection the player is told, and he decides when to start anew.
    {.name = "ConnectionLostState",
     .buttons = {{events::SendRequestSuccess, events::SendRequestSuccess}},
     .answers = {{events::SendRequestSuccess, Reconnect}},
     .enter = LoseConnection},
    {.name = "ReloadingState", .base = "State", .enter = ReturnToChoice},

    // In a session: its menus, the dungeon, and the end of a run. What follows a fight depends on where it was.
    {.name = "OfflineState",
     .base = "State",
     .music = MusicManager::PlayMusicMenu,
     .answers = {{events::Disconnect, "ReloadingState"},
                 {events::LoadLocation, "LocationLoadingState"},
                 {events::PlayerDeath, AfterDeath},
                 {events::BossDefeated, AfterVictory},
                 {events::DefeatedByBoss, AfterDefeat},
                 {events::TowerFloorCleared, "TowerVictoryState"}}},
    {.name = "GameState",
     .base = "OfflineState",
     .music = MusicManager::PlayBattleMusic,
     .buttons = {{"settings_button", events::ShowSettings}, {"equipment_button", events::ShowEquipment}},
     .answers = {{events::ShowSettings, "MenuState"}, {events::ShowEquipment, OpenBag}},
     .enter = ShowIngame,
     .exit = HideIngame},

    // Between the runs. One that is under way goes on behind the screens, and is heard from afar.
    {.name = "InfoAccessibleState",
     .base = "OfflineState",
     .buttons = {{"back_button", events::Back},
                 {"battle_button", events::GoIntoBattle},
                 {"equipment_button", events::ShowEquipment},
                 {"inventory_button", events::ShowInventory},
                 {"skills_button", events::ShowSkills}},
     .answers = {{events::Back, "MenuState"},
                 {events::GoIntoBattle, GoIntoBattle},
                 {events::ShowEquipment, "EquipmentState"},
                 {events::ShowInventory, "InventoryState"},
                 {events::ShowSkills, "SkillsState"}},
     .enter = ShowPlayerInterface,
     .exit = HidePlayerInterface},
    {.name = "MenuState",
     .base = "InfoAccessibleState",
     .buttons = {{"go_into_battle_button", events::GoIntoBattle},
                 {"craft_button", events::ShowCraft},
                 {"tower_button", events::ShowTower},
                 {"maze_button", events::ShowMaze},
                 {"invasionportals_button", events::ShowInvasionPortals},
                 {"shop_button", events::ShowShop}},
     .answers = {{events::Back, ClearHall},
                 {events::ShowCraft, "CraftState"},
                 {events::ShowTower, "TowerState"},
                 {events::ShowMaze, "MazeState"},
                 {events::ShowInvasionPortals, "InvasionPortalsState"},
                 {events::ShowShop, "ShopState"}},
     .enter = ShowHall,
     .meanwhile = ShowOffer},
    {.name = "EquipmentState", .base = "InfoAccessibleState", .enter = ShowScreen<ui::EquipmentInterface>},
    {.name = "InventoryState", .base = "InfoAccessibleState", .enter = ShowScreen<ui::InventoryInterface>},
    {.name = "SkillsState", .base = "InfoAccessibleState", .enter = ShowScreen<ui::SkillsInterface>},
    {.name = "CraftState", .base = "InfoAccessibleState", .enter = ShowScreen<ui::CraftView>},
    {.name = "ShopState",
     .base = "InfoAccessibleState",
     .music = MusicManager::PlayMusicShop,
     .enter = ShowScreen<ui::ShopInterface>,
     .exit = LeaveShop},
    {.name = "MazeState",
     .base = "InfoAccessibleState",
     .answers = {{events::GoIntoMaze, "LocationLoadingState"}, {events::BlitzMaze, "MazeBlitzState"}},
     .enter = ShowScreen<ui::MazeInterface>},
    {.name = "InvasionPortalsState",
     .base = "InfoAccessibleState",
     .answers = {{events::FightBehindPortal, "LocationLoadingState"}},
     .enter = ShowScreen<ui::InvasionPortalsInterface>},
    {.name = "GameExitState",
     .base = "OfflineState",
     .buttons = {{"return_to_login_button", events::ReturnToLogin}},
     .answers = {{events::ReturnToLogin, "ReloadingState"}}},

    {.name = "BaseVictoryState",
     .base = "OfflineState",
     .music = KeepMusic,
     .buttons = {{events::VictorySelect, events::VictorySelect},
                 {events::VictoryNext, events::VictoryNext},
                 {events::VictoryClose, events::VictoryClose}},
     .enter = ShowVictory,
     .exit = HideResult},
    {.name = "BossVictoryState",
     .base = "BaseVictoryState",
     .answers = {{events::VictorySelect, GoToHall},
                 {events::VictoryNext, GoToNextDungeon},
                 {events::VictoryClose, "LocationLoadingState"}},
     .enter = AllowResurrection},

    {.name = "TowerState",
     .base = "InfoAccessibleState",
     .buttons = {{"go_into_tower_button", events::GoIntoTower}, {"blitz_tower_button", events::BlitzTower}},
     .answers = {{events::GoIntoTower, GoToNextFloor}, {events::BlitzTower, "TowerBlitzState"}},
     .enter = ShowScreen<ui::TowerInterface>},
    {.name = "BlitzState",
     .base = "OfflineState",
     .buttons = {{events::VictoryNext, events::VictoryNext}},
     .exit = CloseWindows},
    {.name = "TowerBlitzState",
     .base = "BlitzState",
     .answers = {{events::VictoryNext, "TowerState"}},
     .enter = ShowTowerBlitz},
    {.name = "MazeBlitzState",
     .base = "BlitzState",
     .answers = {{events::VictoryNext, "MazeState"}},
     .enter = ShowMazeBlitz},
    {.name = "TowerVictoryState",
     .base = "BaseVictoryState",
     .answers = {{events::VictoryNext, GoToNextFloor}, {events::VictorySelect, ReturnToTower}}},
    {.name = "MazeVictoryState",
     .base = "BaseVictoryState",
     .answers = {{events::VictoryNext, GoToNextMazeBoss}, {events::VictorySelect, ReturnToMaze}}},
    {.name = "InvasionPortalsVictoryState",
     .base = "OfflineState",
     .answers = {{events::GoToMenu, ReturnToPortals}},
     .enter = LookAtSlainBoss,
     .exit = HideResult},

    {.name = "BaseDefeatedByXState",
     .base = "OfflineState",
     .music = KeepMusic,
     .buttons = {{events::DefeatRetry, events::DefeatRetry},
                 {events::DefeatResume, events::DefeatResume},
                 {events::DefeatSelect, events::DefeatSelect},
                 {events::DefeatClose, events::DefeatClose},
                 {"equipment_button", events::ShowEquipment},
                 {"skills_button", events::ShowSkills},
                 {"craft_button", events::ShowCraft}},
     .answers = {{events::DefeatResurrect, Resurrect},
                 {events::DefeatResume, "LocationLoadingState"},
                 {events::ShowEquipment, "EquipmentState"},
                 {events::ShowSkills, "SkillsState"},
                 {events::ShowCraft, "CraftState"}},
     .enter = ShowDefeat,
     .exit = EndDefeat},
    // There is no second try at the boss alone: the dungeon begins anew.
    {.name = "DefeatedByBossState", .base = "BaseDefeatedByXState"},
    {.name = "DefeatedByTowerState",
     .base = "BaseDefeatedByXState",
     .answers = {{events::DefeatSelect, ReturnToTower}, {events::DefeatRetry, "LocationLoadingState"}},
     .enter = CountTry},
    {.name = "DefeatedByMazeState",
     .base = "BaseDefeatedByXState",
     .answers = {{events::DefeatSelect, ReturnToMaze}, {events::DefeatRetry, TryMazeBossAgain}}},
    {.name = "DefeatedByInvasionPortalsState",
     .base = "BaseDefeatedByXState",
     .answers = {{events::DefeatSelect, ReturnToPortals}}},
    {.name = "DeathState",
     .base = "GameExitState",
     .buttons = {{"end_game_button", events::LoadLocation}},
     .answers = {{events::EndGame, "ReloadingState"}},
     .meanwhile = RiseAfterDeath,
     .exit = EndDefeat},
};

}  // namespace flow
