#pragma once
#include <functional>

#include "engine/core/FrameBlend.h"
#include "engine/render/components/Drawable.h"

namespace engine {

// What a camera sees. Most displays show moments between two frames of the world. For these, everything is shown
// on its way from one world frame to the next, so that movement is as smooth as the display allows.
//
// To do so, this compares what each component has drawn in the last two world frames that were read, and moves it back
// a little. Whatever has just appeared, or has moved so far that it must have jumped, is shown where it is now. Colours
// and light aren't blended, because nobody would notice.
class SmoothView {
 public:
  // Fills the list. `progress` is explained in FramePacer. Below 1, nothing may have changed since the latest world
  // frame, because what was drawn then is used again. `draw` fills a list with what the camera sees now. Returns false
  // if `draw` does, because there is no camera.
  bool Build(DrawList& list, float progress, const std::function<bool(DrawList&)>& draw = BuildDrawList);

 private:
  void Blend(DrawList& list, float fraction) const;  // from `previous` to `latest`

  DrawList previous, latest;
  FrameBlend blend;
  Vector2 screenSize;  // when `latest` was drawn
};

}  // namespace engine
