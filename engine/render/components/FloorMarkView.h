#pragma once
#include "engine/render/components/Drawable.h"

namespace engine {

// A ring or disc on the floor at its object's position.
class FloorMarkView : public Drawable {
 public:
  float inner = 0, outer = 1;      // radii
  Colour colour = colours::white;  // the alpha sets how opaque it is
  float softness = 0.02f;

  static void Describe(Description<FloorMarkView>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
