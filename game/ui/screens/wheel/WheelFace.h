#pragma once
#include "engine/ui/Element.h"

namespace ui {

// Twelve coloured sectors in a golden rim, clockwise from the top. WheelScreen keeps the prizes on it upright while it
// turns.
class WheelFace : public engine::Element {
 public:
  static constexpr int sectorCount = 12;
  static constexpr float step = 360.0f / sectorCount;

  static void Describe(engine::Description<WheelFace>& d);
  void Paint(engine::Painter& painter) const override;

  static engine::Vector2 PositionAt(float angle, float radius);  // clockwise from the top, in degrees
};

}  // namespace ui
