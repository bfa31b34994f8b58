#pragma once
#include "engine/render/drawing/DrawList.h"

namespace engine {

// What the main camera sees. A display that is faster than the world draws several frames before the world has its next
// one. These show everything on its way from one world frame to the next, so that movement is as smooth as the display
// allows.
//
// To do so, this compares what each component has drawn in the last two world frames, and moves it back a little.
// Whatever has just appeared, or has moved so far that it must have jumped, is shown where it is now. Colours and light
// aren't blended, because nobody would notice.
class SmoothView {
 public:
  // Fills the list. `progress` is 1 for the world as it is now, and 0 for its previous frame. Below 1, nothing may have
  // changed since the latest world frame, because its list is used again. Returns false if there is no camera.
  bool Build(DrawList& list, float progress);

 private:
  bool ReadWorld();
  void Blend(DrawList& list, float progress) const;

  DrawList previous, latest;  // only up to date while the display is faster than the world
  long latestFrame = 0;       // the world frame that `latest` shows
};

}  // namespace engine
