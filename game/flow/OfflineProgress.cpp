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

// Waits until the player is in the hall and has no other window open. There is only one, even if the player is away
// several times before they see it.
engine::PerWorld<std::optional<model::OfflineResult>> report;

model::OfflineMode& OfflineMode() {
  return app::Session<model::OfflineMode>();
}

// New players have no hall yet where they could read a report.
bool HasHall() {
  return App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable);
}

// The report must not interrupt a lesson, a video, a boss fight, the tower, a portal, or the way to or from a bonus
// room.
bool CanInterruptPlayer() {
  const bool isInLesson = !App::Service<app::Gates>().IsOpen(app::Gate::CanContinueWithOfflineResult);
  const bool isWatchingVideo = app::Session<shop::Advertisements>().IsRunning();
  if (isInLesson || isWatchingVideo) return false;

  const creatures::Player& hero = *App::Game().Player();
  const bool isFighting = App::Game().IsInLocation && hero.IsAlive();
  return !isFighting || (hero.IsInOrdinaryRoom() && hero.AcceptsInput());
}

void TakePlayerToHall() {
  const std::string& state = App::FSM().StateName();
  if (state == app::states::Menu) return;
  App::FSM().Event(state == app::states::Game ? events::ShowHall : events::Back);
}

// The player has resumed a paused game.
engine::Routine HandleReturn(engine::Component& game) {
  engine::Routine waiting = WaitForServerTime(game);
  co_await waiting;
  const bool willGetReport = OfflineMode().WasLongAway() && HasHall();
  if (willGetReport && CanInterruptPlayer()) TakePlayerToHall();
  // The hall has already done this if the player is there now. All others get their report when they come to the hall.
  GrantOfflineProgress();
}

}  // namespace

void BeginTimeAway() {
  if (!App::HasGame()) return;
  if (auto* offline = App::Game().Services.Find<model::OfflineMode>()) offline->StartTimeAway();
}

void InitOfflineProgress() {
  report->reset();
  app::Game& game = App::Game();
  auto& offline = game.Services.Make<model::OfflineMode>(App::Data().Player(), App::Service<app::Gates>());
  game.Listen(App::OnUpdated(), [&offline](float) { offline.UpdateLastPlayed(); });
  game.Listen(App::OnResume(), [&game] { HandleReturn(game); });
}

bool GrantOfflineProgress() {
  const bool wasLongAway = OfflineMode().WasLongAway();  // ask now, because the next line ends the time away
  model::OfflineResult result = OfflineMode().ApplyOfflineResult(App::Game().Player()->LootRecipient());
  if (!wasLongAway) return false;
  App::Data().ForceSave();
  if (!HasHall()) return false;

  if (report->has_value()) result.Add(std::move(**report));
  *report = std::move(result);
  return true;
}

bool ShowOfflineReport() {
  if (!report->has_value()) return false;
  model::OfflineResult shown = std::move(**report);
  report->reset();
  App::Game().Gui()->ShowPopup<ui::OfflineProgressView>(std::move(shown));
  return true;
}

engine::Routine WaitForServerTime(engine::Component&) {
  constexpr double timeout = 3;
  const double end = engine::Time::RealNow() + timeout;
  while (App::Service<online::TimeManager>().IsSyncing() && engine::Time::RealNow() < end) co_await engine::NextFrame();
}

}  // namespace flow
