#include "game/flow/OfflineProgress.h"

#include "engine/core/PerWorld.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/combat/HeroStats.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/flow/ServerTime.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/loot/LootRules.h"
#include "game/model/modes/OfflineMode.h"
#include "game/ui/screens/results/OfflineProgressWindow.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
using app::Event;

namespace {

// The report that the player hasn't seen yet, if any. If they are away again before they see it, the new progress is
// added to it.
engine::PerWorld<std::optional<model::OfflineResult>> unseenReport;

model::OfflineMode& OfflineMode() {
  return app::Session<model::OfflineMode>();
}

// New players have no hall yet where they could read a report.
bool HasHall() {
  return App::Service<app::Gates>().IsOpen(app::Feature::Hall);
}

// Whether the player is in the dungeon, and nothing keeps them there: a lesson, a boss fight or a portal.
bool CanGoToHall() {
  const bool isInDungeon = App::FSM().CurrentState() == app::State::Game;
  const bool isInLesson = !App::Service<app::Gates>().IsOpen(app::Feature::Interruptions);
  const auto& hero = app::Session<creatures::HeroBody>();
  return isInDungeon && !isInLesson && hero.IsInOrdinaryRoom() && !hero.IsBetweenRooms();
}

// Lessons in the hall wait until the player has read the report.
void NotifyTutorial() {
  const bool isInHall = App::FSM().CurrentState() == app::State::Menu && HasHall();
  if (!isInHall) return;
  auto& gui = app::Session<ui::GuiManager>();
  const bool hasReport = unseenReport->has_value() || gui.GetWindow<ui::OfflineProgressWindow>().IsOpen();
  gui.ReportAction(hasReport ? app::actions::OfflineReportDue : app::actions::NoOfflineReport);
}

// The player has resumed a paused game. If there will be a report, they are taken from the dungeon to the hall, which
// grants the progress while it opens. Everywhere else, they get the progress where they are, and read the report when
// they go to the hall.
engine::Routine HandleReturn(engine::Component& game) {
  engine::Routine waiting = WaitForServerTime(game);
  co_await waiting;
  const bool willGetReport = OfflineMode().WasLongAway() && HasHall();
  if (willGetReport && CanGoToHall())
    App::FSM().Event(Event::ShowHall);
  else
    GrantOfflineProgress();
}

}  // namespace

void InitOfflineProgress() {
  unseenReport->reset();
  app::Game& game = App::Game();
  const auto& gates = App::Service<app::Gates>();
  const auto isGoldOnly = [&gates] { return !gates.IsOpen(app::Feature::LootOfMonsters); };  // early in the tutorial
  auto& offline = game.services.Make<model::OfflineMode>(App::SavedGame().Account(), isGoldOnly);
  game.Listen(App::OnUpdated(), [&offline](float) { offline.UpdateLastPlayed(); });
  game.Listen(App::OnResume(), [&game] { HandleReturn(game); });
}

void BeginTimeAway() {
  if (auto* offline = app::FindInSession<model::OfflineMode>()) offline->StartTimeAway();
}

void GrantOfflineProgress() {
  const bool wasLongAway = OfflineMode().WasLongAway();  // ask now, because `ApplyOfflineResult` ends the time away
  model::OfflineResult result = OfflineMode().ApplyOfflineResult(app::Session<combat::HeroStats>().LootRecipient());
  if (wasLongAway) App::SavedGame().ForceSave();
  if (wasLongAway && HasHall()) {
    if (unseenReport->has_value()) result.Add(std::move(**unseenReport));
    *unseenReport = std::move(result);
  }
  NotifyTutorial();
}

bool ShowOfflineReport() {
  if (!unseenReport->has_value()) return false;
  model::OfflineResult shown = std::move(**unseenReport);
  unseenReport->reset();
  app::Session<ui::GuiManager>().ShowPopup<ui::OfflineProgressWindow>(std::move(shown));
  return true;
}

}  // namespace flow
