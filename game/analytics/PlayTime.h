#pragma once
#include "engine/core/Stopwatch.h"

namespace analytics {

// Measures how long the player has been playing. Pauses don't count, and after a pause of five minutes, the measurement
// starts again at 0.
class PlayTime {
 public:
  PlayTime() { playing.Start(); }

  int Minutes() const;  // rounded down
  void Pause();
  void Continue();

 private:
  engine::Stopwatch playing, pause;
};

}  // namespace analytics
