#pragma once
#include "game/ui/screens/loading/StoneWall.h"

namespace ui {

// The hall's portal, seen from the front: a stone ring with six crystals around discs of light that rotate in opposite
// directions.
class PortalDiscs : public engine::Element, public WallLamp {
 public:
  static void Describe(engine::Description<PortalDiscs>& d);
  PortalDiscs();
  void Paint(engine::Painter& painter) const override;
};

}  // namespace ui
