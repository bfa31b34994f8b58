#pragma once
#include "engine/core/Operation.h"
#include "engine/core/Stopwatch.h"
#include "engine/data/Localisation.h"
#include "game/loading/LoadingQueue.h"

namespace flow {

// Waits for a response from the game server while the game loads, until there is one or online::NetworkClient has given
// up. If this takes more than a few seconds, the loading screen tells the player what the game is waiting for.
template <class Response>
engine::Routine WaitForServer(loading::LoadingQueue& queue, engine::Operation<Response> response) {
  engine::Stopwatch waiting;
  waiting.Start();
  while (!response.Done()) {
    if (waiting.Elapsed() > std::chrono::seconds(3)) queue.ShowText(engine::Translate("loading_slow_server"));
    co_await engine::NextFrame();
  }
}

}  // namespace flow
