#pragma once

namespace engine {

// Gives the world 60 frames a second on every display. Call Advance once for each frame of the display, and let the
// world run as many frames as it returns. Time that isn't enough for a whole one is kept for the next call:
//
//   Display    World frames for each of its frames
//   30 Hz      2 2 2 2 2 2
//   60 Hz      1 1 1 1 1 1
//   144 Hz     0 1 0 0 1 0 1
class FramePacer {
 public:
  static constexpr double worldFrame = 1.0 / 60;  // seconds

  int Advance(double elapsed);  // seconds since the last call

  // What to show on a display that is faster than the world. 0 is the last world frame but one, 1 is the last one, and
  // 0.5 is halfway between them. Always 1 on other displays.
  float Progress() const;

 private:
  double due = 0.5;        // time that the world hasn't had yet, in world frames; less than 1 after each call
  double emptyFrames = 0;  // recent frames of the display in which the world had none
};

}  // namespace engine
