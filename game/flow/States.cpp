#include "game/flow/States.h"

#include "engine/data/Folders.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/flow/Events.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/Session.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/SceneLoaderWithCallbacks.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/presentation/sound/MusicManager.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/craft/CraftView.h"
#include "game/ui/screens/items/EquipmentInterface.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/skills/SkillsInterface.h"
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
const char* Reconnect() {
  StartAnew();
  return stay;
}

// The way in. Who starts right in a dungeon passes by the choice of the hero and the hall.

const char* AfterLoading() {
  const bool mustChoose =
      !App::Start().IsStraightIn() && !App::Start().hero && App::Data().Player().Characters().empty();
  return mustChoose ? "CharacterSelectionState" : "MenuLoadingState";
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
  model::Character& hero = App::Data().Hero();
  hero.CompleteLocation(hero.CurrentLocation());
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
}
void HidePlayerInterface() {
  App::Game().Gui()->HidePlayerInterface();
}
template <class T>
void ShowScreen() {
  App::Game().Gui()->ShowPopup<T>();
}
template <class T>
void HideScreen() {
  App::Game().Gui()->Screen<T>().Close();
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
  ShowScreen<ui::MenuView>();
  if (ui::GDPRWindow::IsDue()) ShowScreen<ui::GDPRWindow>();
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

void ShowVictory() {
  app::Game& game = App::Game();
  game.IsWon = true;
  App::Data().ForceSave();
  game.Gui()->ShowVictoryScreen(std::exchange(game.Balance().Spoils, {}));
}
void EndVictory() {
  App::Game().IsWon = false;
  HideResult();
}
const char* GoToNextDungeon() {
  model::Character& hero = App::Data().Hero();
  hero.SetCurrentLocation(hero.AvailableLocation());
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
    {.name = "LoginState", .base = "State", .then = "LoadingState"},  // nobody has to log in yet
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
    {.name = "ReloadingState", .base = "State", .enter = StartAnew},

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
     .buttons = {{"go_into_battle_button", events::GoIntoBattle}, {"craft_button", events::ShowCraft}},
     .answers = {{events::Back, ClearHall}, {events::ShowCraft, "CraftState"}},
     .enter = ShowHall,
     .exit = HideScreen<ui::MenuView>},
    {.name = "EquipmentState",
     .base = "InfoAccessibleState",
     .enter = ShowScreen<ui::EquipmentInterface>,
     .exit = HideScreen<ui::EquipmentInterface>},
    {.name = "InventoryState",
     .base = "InfoAccessibleState",
     .enter = ShowScreen<ui::InventoryInterface>,
     .exit = HideScreen<ui::InventoryInterface>},
    {.name = "SkillsState",
     .base = "InfoAccessibleState",
     .enter = ShowScreen<ui::SkillsInterface>,
     .exit = HideScreen<ui::SkillsInterface>},
    {.name = "CraftState",
     .base = "InfoAccessibleState",
     .enter = ShowScreen<ui::CraftView>,
     .exit = HideScreen<ui::CraftView>},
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
     .exit = EndVictory},
    {.name = "BossVictoryState",
     .base = "BaseVictoryState",
     .answers = {{events::VictoryNext, GoToNextDungeon}, {events::VictoryClose, "LocationLoadingState"}}},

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
     .exit = HideResult},
    // There is no second try at the boss alone: the dungeon begins anew.
    {.name = "DefeatedByBossState", .base = "BaseDefeatedByXState"},
    {.name = "DeathState",
     .base = "GameExitState",
     .buttons = {{"end_game_button", events::LoadLocation}},
     .answers = {{events::EndGame, "ReloadingState"}},
     .meanwhile = RiseAfterDeath,
     .exit = HideResult},
};

}  // namespace flow
