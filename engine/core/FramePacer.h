#pragma once

namespace engine {

// Gives the world 60 frames a second on every display, and lets everything move evenly there. For each frame of the
// display, call Advance, let the world run as many frames as it returns, and show the moment that Progress returns.
// Often, that is between the last two world frames:
//
//   Display    World frames for each of its frames    Progress
//   30 Hz      2 2 2 2 2 2                            1
//   50 Hz      2 1 1 1 1 2                            0.2 0.4 0.6 0.8 1 0.2
//   60 Hz      1 1 1 1 1 1                            1
//   144 Hz     1 0 1 0 1 0                            0.4 0.8 0.3 0.7 0.1 0.5
class FramePacer {
 public:
  static constexpr double worldFrame = 1.0 / 60;  // seconds

  int Advance(double elapsed);  // seconds since the last call

  // 0 is the last world frame but one, 1 is the last one, and 0.5 is halfway between them.
  float Progress() const { return static_cast<float>(1 + shown); }

 private:
  void UpdateStep(double measured);

  // In world frames:
  double step = 0;   // how far the world moves from one frame of the display to the next; 0 before the first
  double shown = 0;  // the moment to show, counted from the last world frame; never positive
};

}  // namespace engine
