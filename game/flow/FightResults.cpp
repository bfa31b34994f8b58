#include "game/flow/FightResults.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/creatures/hero/Player.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/flow/LevelLoading.h"
#include "game/flow/Modes.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/loot/Balance.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/shop/Advertisements.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/NotificationsView.h"
#include "game/ui/screens/places/MazeInterface.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/results/VictoryInterface.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/level/Level.h"

namespace flow {

using app::App;
namespace events = app::events;
namespace states = app::states;
using engine::Translate;

const char* AfterVictory() {
  return RowOf(*App::Game().Location()).afterVictory;
}
const char* AfterDefeat() {
  return RowOf(*App::Game().Location()).afterDefeat;
}
const char* AfterDeath() {
  return RowOf(*App::Game().Location()).afterDeath;
}

// Showing the result

// `AvailableLocation` is the latest dungeon that the hero has unlocked. A victory unlocks the next one, unless there is
// none.
static bool IsLastDungeon(const config::DungeonLocation& location) {
  return location.Mode == config::Mode::Dungeons && location.Index == App::Data().Hero().AvailableLocation();
}

void ShowVictory() {
  App::Data().ForceSave();
  const config::DungeonLocation& location = *App::Game().Location();
  ui::Victory victory = RowOf(location).victory;
  if (IsLastDungeon(location)) victory.next = "uilabel_victoryview_button_again";
  app::Session<ui::RunScreens>().ShowVictoryScreen(victory);
}

// The reward is waiting at the portals, so there is no result screen.
void ShowPortalVictory() {
  App::Data().ForceSave();
  app::Session<ui::RunScreens>().ShowEndOfFight([] { App::FSM().Event(events::PortalVictoryNext); });
}

void ShowDefeat() {
  App::Data().ForceSave();
  world::Level& level = *App::Game().Level();
  level.OnPlayerDefeated();
  app::Session<ui::RunScreens>().ShowDefeatScreen(RowOf(*App::Game().Location()).defeat);
  const std::string boss = level.Boss() ? level.Boss()->Id() : "";
  App::Data().Context().analytics.ReportEvent("boss_fight_lost", {{"boss_id", boss}});
}

engine::Routine ShowDeath(engine::Component&) {
  co_await engine::RealSeconds(2);
  app::Session<ui::RunScreens>().ShowDeath();
  // If the player doesn't press the button, the dungeon starts over by itself.
  co_await engine::RealSeconds(6);
  App::FSM().Event(events::LoadLocation);
}

void HideResult() {
  app::Session<ui::RunScreens>().HideResult();
}

void EndDefeat() {
  HideResult();
  App::Game().Fight.GiveUp();  // has no effect if the hero has been resurrected
}

// After beating a boss, the player doesn't have to wait for the next resurrection.
void AllowResurrection() {
  app::Session<shop::Advertisements>().Resurrection.EndCooldown();
}

void ReportTowerTry() {
  const int lastCleared = app::Session<model::Tower>().NextFloorIndex() - 1;
  App::Data().Context().analytics.ReportEvent("tower_try", {{"floor", lastCleared}});
}

// Where the player goes next

static void ChooseLatestDungeon() {
  model::Character& hero = App::Data().Hero();
  hero.SetCurrentLocation(hero.AvailableLocation());
}

const char* GoToNextDungeon() {
  ChooseLatestDungeon();
  return states::LocationLoading;
}

const char* GoToHall() {
  ChooseLatestDungeon();
  App::Game().CustomLocation.reset();
  EndRun();  // otherwise, the hero would fight on in this dungeon behind the hall
  return states::Menu;
}

const char* GoToModeScreen() {
  const char* screen = RowOf(*App::Game().Location()).screen;
  // The special fight is over, and the next battle takes place in the hero's dungeon. That has to be loaded first,
  // which also removes whatever this fight has left behind.
  App::Game().CustomLocation.reset();
  App::Game().IsInLocation = false;
  return screen;
}

const char* GoToNextFloor() {
  const config::TowerLocation* next = app::Session<model::Tower>().NextFloor();
  if (!next) return GoToModeScreen();
  App::Game().CustomLocation = std::make_shared<config::TowerLocation>(*next);
  return states::LocationLoading;
}

const char* GoToNextMazeBoss() {
  const auto& bosses = app::Session<model::Maze>().Bosses();
  const int next = App::Game().Location()->Index + 1;
  if (next == static_cast<int>(bosses.size())) return GoToModeScreen();
  App::Game().CustomLocation = std::make_shared<config::MazeLocation>(bosses[static_cast<size_t>(next)], next);
  return states::LocationLoading;
}

// `CustomLocation` is still the maze with this boss, so the same fight is loaded again.
const char* TryMazeBossAgain() {
  const int numberFrom1 = App::Game().Location()->Index + 1;
  App::Data().Context().analytics.ReportEvent("maze_boss_try", {{"location", numberFrom1}});
  return states::LocationLoading;
}

const char* Resurrect() {
  App::Game().Level()->ResurrectPlayer();
  // The hero comes back without buffs, so the HUD must not show any.
  app::Session<ui::RunScreens>().Ingame().View<ui::NotificationsView>().RemoveAll();
  return states::Game;
}

// Skipped fights

static void ShowBlitz(model::Loot won, std::string_view message) {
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

}  // namespace flow
