#pragma once
#include "engine/core/Event.h"
#include "engine/core/Vector.h"

namespace engine {

// How large the game's picture is, in pixels. Without a window it is as it was before anybody resized it.
class Screen {
 public:
  static constexpr float canvasHeight = 720;  // of the interface, in its own units, whatever the pixels

  static Vector2 Size() { return size; }
  static void Resize(Vector2 pixels);  // tells the others if that is new
  static Event<>& OnResized();

 private:
  inline static Vector2 size{1280, 720};
};

}  // namespace engine
