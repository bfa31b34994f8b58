#include "engine/core/FramePacer.h"

#include <algorithm>
#include <cmath>

namespace engine {

int FramePacer::Advance(double elapsed) {
  // If the computer was busy for longer than this, the game continues where it was.
  constexpr double longest = 1.0 / 3;
  UpdateStep(std::min(elapsed, longest) / worldFrame);
  shown += step;

  // Many displays of 60 Hz really have 59.94 Hz or so. The game may run up to 1 % faster or slower to show exactly the
  // latest world frame each time. A blend would be half a frame older on average.
  constexpr double tolerance = 0.01;
  shown += std::clamp(std::round(shown) - shown, -tolerance * step, tolerance * step);

  constexpr double negligible = 0.02;  // isn't worth another world frame
  const double frames = std::max(0.0, std::ceil(shown - negligible));
  shown = std::min(shown - frames, 0.0);
  return static_cast<int>(frames);
}

// The display shows its frames at regular intervals, but the game wakes up a little earlier or later each time. The
// average hides that. After a missed frame, or on another display, it starts again.
void FramePacer::UpdateStep(double measured) {
  constexpr double weight = 0.1, similar = 1.8;
  const bool isSimilar = measured < step * similar && step < measured * similar;
  step = isSimilar ? std::lerp(step, measured, weight) : measured;
}

}  // namespace engine
