#pragma once
#include "engine/render/seen/Timed.h"

namespace engine {

// A ring or disc of light that runs over the floor, about its object or along its forward direction.
class FloorWave : public Timed {
 public:
  Vector2 radius{0.3f, 2};  // at the start and at the end
  float width = 0;          // of a ring; 0 fills it
  float angle = 360;        // how wide it opens
  float spin = 0;           // degrees a second
  Colour colour = colours::white;
  float strength = 1;
  float softness = 0.1f;

  static void Describe(Description<FloorWave>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
