#pragma once
#include "engine/core/Time.h"

namespace engine {

// Helps to show something on its way from one world frame to the next. Keep what it looked like in the last two world
// frames that were shown, and blend them:
//
//   if (blend.BeginFrame()) previous = latest;
//   latest = ...;
//   return Lerp(previous, latest, blend.Fraction(progress));
class FrameBlend {
 public:
  // Returns true for the first call in each world frame.
  bool BeginFrame() {
    const long frame = Time::Frame();
    if (frame == latestFrame) return false;
    framesBetween = frame - latestFrame;
    latestFrame = frame;
    return true;
  }
  bool IsUpToDate() const { return latestFrame == Time::Frame(); }

  // `progress` is that of FramePacer. If the world had two frames at once, the last but one is halfway between those
  // that were shown. After a longer break, the result is 1.
  float Fraction(float progress) const {
    constexpr long most = 3;
    return framesBetween > most ? 1 : 1 - (1 - progress) / static_cast<float>(framesBetween);
  }

 private:
  long latestFrame = -1000;  // none yet
  long framesBetween = 1;    // since the one shown before
};

}  // namespace engine
