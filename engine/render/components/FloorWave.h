#pragma once
#include "engine/render/components/TimedEffect.h"

namespace engine {

// A ring or disc of light that spreads over the floor around its object. With a smaller angle, it is a sector that
// points along the object's forward direction.
class FloorWave : public TimedEffect {
 public:
  Vector2 radius{0.3f, 2};  // at the start and at the end
  float width = 0;          // of the ring; 0 makes it a disc
  float angle = 360;        // of the sector, in degrees
  float spin = 0;           // degrees per second
  Colour colour = colours::white;
  float strength = 1;
  float softness = 0.1f;

  static void Describe(Description<FloorWave>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
