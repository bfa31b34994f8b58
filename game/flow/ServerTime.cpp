/*
 * Waits frame by frame until the game clock has stopped syncing or three seconds of real time have
 * passed.
 */
#include "game/flow/ServerTime.h"

#include "engine/core/Time.h"
#include "game/app/App.h"
#include "game/online/GameClock.h"

namespace flow {

engine::Routine WaitForServerTime(engine::Component&) {
  constexpr double timeout = 3;
  const double end = engine::Time::RealNow() + timeout;
  while (app::App::Service<online::GameClock>().IsSyncing() && engine::Time::RealNow() < end) {
    co_await engine::NextFrame();
  }
}

}  // namespace flow
