/*
 * Runs two stopwatches in turn, one for play and one for the current pause, whose length Continue
 * checks before clearing it.
 */
#include "game/analytics/PlayTime.h"

namespace analytics {

int PlayTime::Minutes() const {
  return static_cast<int>(playing.Elapsed() / std::chrono::minutes(1));
}

void PlayTime::Pause() {
  playing.Stop();
  pause.Start();
}

void PlayTime::Continue() {
  const bool wasLongPause = pause.Elapsed() >= std::chrono::minutes(5);
  if (wasLongPause) playing.Reset();
  playing.Start();
  pause.Reset();
}

}  // namespace analytics
