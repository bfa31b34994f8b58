#pragma once
#include <algorithm>

#include "engine/core/Vector.h"

namespace engine {

// The size of the game's view in pixels. It stays at the default until a window resizes it.
class Screen {
 public:
  static Vector2 Size() { return size; }
  // The size of a pixel in canvas units. The canvas is at least 1280 x 720 units: a wider window shows more at the
  // sides, a narrower one more above and below.
  static float UnitsPerPixel(Vector2 pixels = size) { return std::max(1280 / pixels.x, 720 / pixels.y); }
  static void Resize(Vector2 pixels) { size = pixels; }

 private:
  inline static Vector2 size{1280, 720};
};

}  // namespace engine
