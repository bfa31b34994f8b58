#pragma once
#include "game/ui/screens/loading/StoneWall.h"

namespace ui {

// The portal of the hall seen from the front: a ring of stone with six crystals, in it discs of light that turn against
// each other.
class PortalDiscs : public engine::Element, public WallLamp {
 public:
  static void Describe(engine::Description<PortalDiscs>& d);
  PortalDiscs();
  void Paint(engine::Painter& painter) const override;
};

}  // namespace ui
