#include "engine/core/FramePacer.h"

#include <algorithm>
#include <cmath>

namespace engine {

int FramePacer::Advance(double elapsed) {
  // If the computer was busy for longer than this, the game continues where it was.
  constexpr double longest = 1.0 / 3;
  const double seconds = std::min(elapsed, longest);
  due += seconds / worldFrame;

  // Most displays have about 60 Hz, and should get exactly one world frame each time. But the measured times vary, and
  // many of these displays really have 59.94 Hz. So the game may run up to 2 % faster or slower to keep half a frame in
  // reserve: then it takes a deviation of half a frame before one is skipped or doubled.
  constexpr double reserve = 0.5, tolerance = 0.02;
  const double frames = std::floor(due);
  const double correction = tolerance * seconds / worldFrame;
  due += std::clamp(frames + reserve - due, -correction, correction);
  due -= frames;

  // A single empty frame may follow a long one on any display. More than six in a second mean that it is faster.
  constexpr double forgottenPerSecond = 6, most = 6;
  if (frames == 0) ++emptyFrames;
  emptyFrames = std::clamp(emptyFrames - seconds * forgottenPerSecond, 0.0, most);
  return static_cast<int>(frames);
}

float FramePacer::Progress() const {
  const bool isFasterThanWorld = emptyFrames > 2;
  return isFasterThanWorld ? static_cast<float>(due) : 1;
}

}  // namespace engine
