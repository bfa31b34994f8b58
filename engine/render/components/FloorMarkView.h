#pragma once
#include "engine/render/components/Drawable.h"

namespace engine {

// A ring or disc on the floor at its object's position. The colour's alpha sets how much of the floor it covers.
class FloorMarkView : public Drawable {
 public:
  float inner = 0, outer = 1;
  Colour surface = colours::white;
  float softness = 0.02f;

  static void Describe(Description<FloorMarkView>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
