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

engine::Routine WaitForServerTime(engine::Component&) {
  constexpr double timeout = 3;
  const double end = engine::Time::RealNow() + timeout;
  while (App::Service<online::TimeManager>().IsSyncing() && engine::Time::RealNow() < end) co_await engine::NextFrame();
}

namespace {

model::OfflineMode& OfflineMode() {
  return app::Session<model::OfflineMode>();
}

// Not shown in the hall yet.
engine::PerWorld<std::optional<model::OfflineResult>> pendingReport;

// False in a boss fight, the tower or a portal, and on the way to or from a bonus room.
bool CanLeaveRun() {
  const creatures::Player& hero = *App::Game().Player();
  if (!App::Game().IsInLocation || !hero.IsAlive()) return true;
  return hero.IsInOrdinaryRoom() && hero.AcceptsInput();
}

// Doesn't interrupt a boss fight, the tower, the tutorial or a video: the player comes to the hall afterwards anyway.
// In the hall, the report waits until all other windows are closed.
void ReturnToHall() {
  const auto& gates = App::Service<app::Gates>();
  const bool isFree =
      gates.IsOpen(app::Gate::IsMainMenuAvailable) && gates.IsOpen(app::Gate::CanContinueWithOfflineResult);
  const bool isInHall = App::FSM().StateName() == app::states::Menu;
  const bool isWatching = app::Session<shop::Advertisements>().IsRunning();
  if (isInHall || !CanLeaveRun() || !isFree || isWatching) return;
  App::FSM().Event(events::Back);      // leads there from other screens
  App::FSM().Event(events::ShowHall);  // leads there from the dungeon
}

engine::Routine HandleReturn(engine::Component& game) {
  engine::Routine waiting = WaitForServerTime(game);
  co_await waiting;
  if (OfflineMode().ShowView()) ReturnToHall();
  GrantOfflineProgress();  // no effect if entering the hall has already done it
}

}  // namespace

void InitOfflineProgress() {
  pendingReport->reset();
  app::Game& game = App::Game();
  auto& offline = game.Services.Make<model::OfflineMode>(App::Data().Player(), App::Service<app::Gates>());
  game.Listen(App::OnUpdated(), [&offline](float) { offline.UpdateLastPlayed(); });
  game.Listen(App::OnResume(), [&game] { HandleReturn(game); });
}

bool GrantOfflineProgress() {
  const bool isWorthReporting = OfflineMode().ShowView();
  model::OfflineResult result = OfflineMode().ApplyOfflineResult(App::Game().Player()->LootRecipient());
  if (!isWorthReporting) return false;
  App::Data().ForceSave();
  const bool canShow = App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable);
  if (canShow && *pendingReport) result.Add(std::move(**pendingReport));
  if (canShow) *pendingReport = std::move(result);
  return canShow;
}

bool ShowOfflineProgress() {
  if (!*pendingReport) return false;
  App::Game().Gui()->ShowPopup<ui::OfflineProgressView>(*std::exchange(*pendingReport, {}));
  return true;
}

void BeginOfflineProgress() {
  if (!App::HasGame()) return;
  if (auto* offline = App::Game().Services.Find<model::OfflineMode>()) offline->StartTimeAway();
}

}  // namespace flow
