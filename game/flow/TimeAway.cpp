/*
 * Pays for the time the player was away. `FollowTimeAway` has to run first, because it makes the
 * `OfflineMode` that the others use. On resume, `ComeBack` waits for the time server, may call the
 * player to the hall, and pays. `untold` keeps the report until `TellTimeAway` shows it.
 */
#include "game/flow/TimeAway.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/creatures/hero/Player.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/loot/LootManager.h"
#include "game/model/modes/OfflineMode.h"
#include "game/online/TimeManager.h"
#include "game/ui/screens/results/OfflineProgressView.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using app::App;
namespace events = app::events;

engine::Routine AwaitTime(engine::Component&) {
  constexpr double patience = 3;
  // If the wait begins at 100, it ends at 103 at the latest, even without an answer.
  const double end = engine::Time::RealNow() + patience;
  while (App::Service<online::TimeManager>().IsAsking() && engine::Time::RealNow() < end) co_await engine::NextFrame();
}

namespace {

model::OfflineMode& Away() {
  return app::Session<model::OfflineMode>();
}

// What the hall has yet to report.
engine::PerWorld<std::optional<model::OfflineResult>> untold;

bool IsFightDecisive() {
  // A hero who is on his way and takes orders can be called off, and so can a dead one.
  const creatures::Player& hero = *App::Game().Player();
  return App::Game().IsInLocation && hero.IsAlive() && !(hero.IsOnHisWay() && hero.TakesOrders());
}

// Players in a boss fight, the tower or the tutorial are not interrupted: they will come to the hall anyway.
void CallToHall() {
  const auto& gates = App::Service<app::Gates>();
  const bool isFree =
      gates.IsOpen(app::Gate::IsMainMenuAvailable) && gates.IsOpen(app::Gate::CanContinueWithOfflineResult);
  if (IsFightDecisive() || !isFree) return;
  App::FSM().Event(events::Back);
  App::FSM().Event(events::ShowHall);
}

engine::Routine ComeBack(engine::Component& game) {
  engine::Routine answer = AwaitTime(game);
  co_await answer;
  if (Away().ShowView()) CallToHall();
  PayTimeAway();
}

}  // namespace

void FollowTimeAway() {
  // A report left from an earlier game must not appear in this one.
  untold->reset();
  app::Game& game = App::Game();
  auto& away = game.Services.Make<model::OfflineMode>(App::Data().Player(), App::Service<app::Gates>());
  game.Listen(App::OnUpdated(), [&away](float) { away.KeepTime(); });
  game.Listen(App::OnResume(), [&game] { ComeBack(game); });
}

bool PayTimeAway() {
  const bool isLong = Away().ShowView();
  model::OfflineResult result = Away().ApplyOfflineResult(App::Game().Player()->LootFinder());
  // A short absence is paid too, but neither saved here nor reported.
  if (!isLong) return false;
  App::Data().ForceSave();
  const bool canTell = App::Service<app::Gates>().IsOpen(app::Gate::IsMainMenuAvailable);
  // Two long absences before a report is shown are told as one. While the main menu is closed, the
  // result is paid without storing a report.
  if (canTell && *untold) result.Add(std::move(**untold));
  if (canTell) *untold = std::move(result);
  return canTell;
}

bool TellTimeAway() {
  if (!*untold) return false;
  // The exchange empties `untold`, so each report is shown once.
  App::Game().Gui()->ShowPopup<ui::OfflineProgressView>(*std::exchange(*untold, {}));
  return true;
}

void LeaveHero() {
  if (!App::HasGame()) return;
  if (auto* away = App::Game().Services.Find<model::OfflineMode>()) away->Leave();
}

}  // namespace flow
