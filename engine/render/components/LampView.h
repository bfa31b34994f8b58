#pragma once
#include "engine/render/components/Drawable.h"

namespace engine {

// A lamp at its object's position. It can flicker like a flame.
class LampView : public Drawable {
 public:
  Colour colour = colours::white;
  float strength = 1;
  float radius = 5;
  float flicker = 0;  // the fraction by which its strength varies

  static void Describe(Description<LampView>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
