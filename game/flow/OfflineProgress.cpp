#include "game/flow/OfflineProgress.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/loot/LootManager.h"
#include "game/model/modes/OfflineMode.h"
#include "game/online/TimeManager.h"
#include "game/shop/Advertisements.h"
#include "game/ui/screens/results/OfflineProgressView.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
namespace events = app::events;

namespace {

// The report to be shown in the hall, if there is one
engine::PerWorld<std::optional<model::OfflineResult>> pendingReport;

model::OfflineMode& OfflineMode() {
  return app::Session<model::OfflineMode>();
}

// After a short time away, the hero gets their winnings without a report.
bool IsWorthReporting() {
  return OfflineMode().ShowView();
}

// The report must not interrupt a boss fight, the tower, a portal, or the way to or from a bonus room.
bool CanLeaveRun() {
  const creatures::Player& hero = *App::Game().Player();
  const bool isFighting = App::Game().IsInLocation && hero.IsAlive();
  if (!isFighting) return true;
  return hero.IsInOrdinaryRoom() && hero.AcceptsInput();
}

// If the player is busy, they get the report later, when they come to the hall by themselves.
bool IsBusy() {
  const auto& gates = App::Service<app::Gates>();
  const bool isInLesson = !gates.IsOpen(app::Gate::CanContinueWithOfflineResult);
  const bool isWatchingVideo = app::Session<shop::Advertisements>().IsRunning();
  return isInLesson || isWatchingVideo || !CanLeaveRun();
}

// Entering the hall calls `GrantOfflineProgress`, and then shows the report.
void TakePlayerToHall() {
  const bool isInHall = App::FSM().StateName() == app::states::Menu;
  const bool isHallLocked = !App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable);
  if (isInHall || isHallLocked) return;
  // Only one of these leads to the hall, depending on where the player is. The other one is ignored.
  App::FSM().Event(events::Back);      // from another screen
  App::FSM().Event(events::ShowHall);  // from the dungeon
}

// Stops if the session ends while it waits.
engine::Routine HandleReturn(engine::Component& game) {
  engine::Routine waiting = WaitForServerTime(game);
  co_await waiting;
  if (IsWorthReporting() && !IsBusy()) TakePlayerToHall();
  // The hero gets their winnings in any case. If the player has just entered the hall, there is nothing left to give.
  GrantOfflineProgress();
}

}  // namespace

void BeginTimeAway() {
  if (!App::HasGame()) return;
  if (auto* offline = App::Game().Services.Find<model::OfflineMode>()) offline->StartTimeAway();
}

void InitOfflineProgress() {
  pendingReport->reset();
  app::Game& game = App::Game();
  auto& offline = game.Services.Make<model::OfflineMode>(App::Data().Player(), App::Service<app::Gates>());
  game.Listen(App::OnUpdated(), [&offline](float) { offline.UpdateLastPlayed(); });
  game.Listen(App::OnResume(), [&game] { HandleReturn(game); });
}

bool GrantOfflineProgress() {
  const bool isWorthReporting = IsWorthReporting();  // ask first: the time away is over once it has been paid
  model::OfflineResult result = OfflineMode().ApplyOfflineResult(App::Game().Player()->LootRecipient());
  if (!isWorthReporting) return false;
  App::Data().ForceSave();

  // New players have no hall yet where they could read a report.
  const bool hasHall = App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable);
  if (!hasHall) return false;

  const bool isPreviousUnread = pendingReport->has_value();
  if (isPreviousUnread) result.Add(std::move(**pendingReport));
  *pendingReport = std::move(result);
  return true;
}

bool ShowOfflineProgress() {
  if (!pendingReport->has_value()) return false;
  model::OfflineResult report = std::move(**pendingReport);
  pendingReport->reset();
  App::Game().Gui()->ShowPopup<ui::OfflineProgressView>(std::move(report));
  return true;
}

engine::Routine WaitForServerTime(engine::Component&) {
  constexpr double timeout = 3;
  const double end = engine::Time::RealNow() + timeout;
  while (App::Service<online::TimeManager>().IsSyncing() && engine::Time::RealNow() < end) co_await engine::NextFrame();
}

}  // namespace flow
