/*
 * Carries out what the result states need: it saves the game, opens the matching screen and
 * reports defeats for analytics. Which screen appears after a normal fight depends on the row of
 * the location's mode. For skipped fights, the model pays the loot first, and `ShowBlitz` then
 * saves and shows it.
 */
#include "game/flow/FightResults.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/HeroStats.h"
#include "game/config/Locations.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/flow/Modes.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/modes/Maze.h"
#include "game/model/modes/Tower.h"
#include "game/run/Run.h"
#include "game/shop/Advertisements.h"
#include "game/ui/screens/bosses/MazeScreen.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/results/VictoryWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
using app::Event;
using engine::Translate;

// Victories

void ShowVictory() {
  // The rewards were booked before this state began. Saving first means that quitting on the
  // result screen doesn't lose them.
  App::SavedGame().ForceSave();
  app::Session<ui::RunScreens>().ShowVictoryScreen(RowOf(*App::Game().Location()).victory);
}

// The reward is waiting at the portals, so there is no result screen.
void ShowPortalVictory() {
  App::SavedGame().ForceSave();
  app::Session<ui::RunScreens>().ShowEndOfFight([] { App::FSM().Event(Event::LeaveResult); });
}

// After beating a boss, the player doesn't have to wait for the next resurrection.
void EndResurrectionCooldown() {
  app::Session<shop::Advertisements>().resurrection.EndCooldown();
}

// Defeats

void ShowDefeat() {
  App::SavedGame().ForceSave();
  auto& run = app::Session<run::Run>();
  run.ProtectBoss();
  app::Session<ui::RunScreens>().ShowDefeatScreen(RowOf(*App::Game().Location()).defeat);
  // The run may have no boss, as `Boss()` can be null. The event then carries an empty ID.
  const std::string boss = run.Boss() ? run.Boss()->Id() : "";
  App::SavedGame().Context().analytics.ReportEvent("boss_fight_lost", {{"boss_id", boss}});
}

void ReportTowerTry() {
  // If the next floor has index 5, this reports 4. If it has index 0, no floor is cleared yet, and
  // this reports -1.
  const int lastCleared = app::Session<model::Tower>().NextFloorIndex() - 1;
  App::SavedGame().Context().analytics.ReportEvent("tower_try", {{"floor", lastCleared}});
}

// The player can press a button to start the dungeon over. If they don't, that happens by itself.
engine::Routine ShowDeath(engine::Component&) {
  // The screen opens after 2 seconds, and the dungeon reloads 6 seconds later, so 8 seconds after
  // the state began.
  co_await engine::RealSeconds(2);
  app::Session<ui::RunScreens>().ShowDeathScreen();
  co_await engine::RealSeconds(6);
  App::FSM().Event(Event::LoadLocation);
}

// Skipped fights

static void ShowBlitz(model::Loot won, std::string_view message) {
  // The callers pass the result of the blitz as an argument, so the loot is already paid when this
  // saves.
  App::SavedGame().ForceSave();
  app::Session<ui::GuiManager>().ShowPopup<ui::VictoryWindow>(model::VictoryReward{.loot = std::move(won)}, message);
}

void ShowTowerBlitz() {
  const model::LootRecipient recipient = app::Session<combat::HeroStats>().LootRecipient();
  ShowBlitz(app::Session<model::Tower>().DoBlitz(recipient),
            Translate("uilabel_victoryview_towerblitzresultwindowmessage"));
}

void ShowMazeBlitz() {
  auto& maze = app::Session<model::Maze>();
  const int boss = app::Session<ui::GuiManager>().GetWindow<ui::MazeScreen>().Chosen();
  const model::LootRecipient recipient = app::Session<combat::HeroStats>().LootRecipient();
  // Built only for the texts of the message. A negative index would become a huge one in the cast,
  // so `at` throws before the blitz pays anything.
  const config::MazeLocation skipped(maze.Bosses().at(static_cast<size_t>(boss)), boss);
  ShowBlitz(maze.BlitzBoss(boss, recipient),
            Translate("uilabel_victoryview_bossslainformat", skipped.EnemyName(), Translate(skipped.localeID)));
}

}  // namespace flow
