#pragma once
#include "engine/render/Timed.h"

namespace engine {

// The arc of light that a swung weapon leaves in the air: in front of its object, from its right to its left.
class SwingArc : public Timed {
 public:
  float angle = 160;             // below 0 it goes the other way
  Vector2 radius{1.25f, 2.4f};   // the inner and the outer border
  Vector2 height{1.05f, 1.05f};  // at the start and at the end
  float sweep = 0.4f;            // share of its life in which it is drawn
  Colour inner = colours::white, outer = colours::white;
  float strength = 3;  // at its outer edge

  static void Describe(Description<SwingArc>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
