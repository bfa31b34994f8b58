#pragma once
#include "game/ui/screens/loading/StoneWall.h"

namespace ui {

// A burning torch on the wall. The element's origin is the middle of the flames.
class Torch : public engine::Element, public WallLamp {
 public:
  static void Describe(engine::Description<Torch>& d);
  Torch();
  void OnCreate() override;
  void OnUpdate() override;
  float Flicker() const override { return flicker; }
  void Paint(engine::Painter& painter) const override;

 private:
  float phase = 0;  // random, so that torches don't flicker in sync
  float flicker = 1;
};

}  // namespace ui
