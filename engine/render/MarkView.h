#pragma once
#include "engine/render/Drawn.h"

namespace engine {

// A mark on the floor at its object's place, opening along its forward direction. The colours' alpha says how much of
// the floor they cover.
class MarkView : public Drawn {
 public:
  float angle = 360;  // how wide it opens
  float inner = 0, outer = 1;
  float filled = 1;  // share of the way outwards that is covered already
  Colour centre = colours::clear;
  Colour surface = colours::white;
  Colour edge = colours::clear;
  float edgeWidth = 0;
  float softness = 0.02f;

  static void Describe(Description<MarkView>& d);
  void Draw(DrawList& list) override;
};

}  // namespace engine
