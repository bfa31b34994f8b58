#pragma once
#include "engine/render/drawing/DrawList.h"

namespace engine {

// Debug lines in the world. Unless they are switched on, they aren't even stored.
class DebugLines {
 public:
  static void Show(bool value);
  static bool Shown();

  // Visible for this many seconds of game time; 0 means this frame only.
  static void Line(Vector3 from, Vector3 to, Colour colour, float seconds = 0);
  static void Sphere(Vector3 centre, float radius, Colour colour, float seconds = 0);

  static void Draw(DrawList& list);
};

}  // namespace engine
