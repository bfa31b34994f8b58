#pragma once
#include "engine/render/drawing/DrawList.h"

namespace engine {

// Lines in the world that help developers. Unless they are switched on, they are not even kept.
class DebugLines {
 public:
  static void Show(bool value);
  static bool Shown();

  // Seen for so many seconds of game time; 0 means this frame.
  static void Line(Vector3 from, Vector3 to, Colour colour, float seconds = 0);
  static void Sphere(Vector3 centre, float radius, Colour colour, float seconds = 0);

  static void Draw(DrawList& list);
};

}  // namespace engine
