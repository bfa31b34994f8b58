#pragma once
#include "engine/ui/Element.h"

namespace ui {

// The stonework of one floor: the ledge for the door, and the wall above it with a window. The first floor also has
// steps, the last one a roof. The window is on the right on every other floor, and some floors have a balcony.
class TowerWall : public engine::Element {
 public:
  static void Describe(engine::Description<TowerWall>& d);
  void Show(int newFloor, bool isLastFloor, bool isFloorOpen);  // floors count from 0
  float WindowOffset() const;                                   // from the middle; negative on the left
  void Paint(engine::Painter& painter) const override;

 private:
  void PaintStones(engine::Painter& painter) const;
  void PaintWindow(engine::Painter& painter, float x) const;
  void PaintLedge(engine::Painter& painter, engine::Vector2 middle, engine::Vector2 size) const;
  void PaintRoof(engine::Painter& painter) const;
  void PaintSteps(engine::Painter& painter) const;

  int floor = 0;
  bool isLast = false, isOpen = true;
};

}  // namespace ui
