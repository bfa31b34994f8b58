#pragma once
#include <algorithm>

#include "engine/core/Vector.h"

namespace engine {

// How large the game's picture is, in pixels. Without a window it is as it was before anybody resized it.
class Screen {
 public:
  static Vector2 Size() { return size; }
  // The size of a pixel in units of the interface, which has 1280 x 720 of them at least: a wider window shows more at
  // the sides, a narrower one more above and below.
  static float Unit(Vector2 pixels = size) { return std::max(1280 / pixels.x, 720 / pixels.y); }
  static void Resize(Vector2 pixels) { size = pixels; }

 private:
  inline static Vector2 size{1280, 720};
};

}  // namespace engine
