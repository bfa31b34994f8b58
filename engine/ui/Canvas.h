#pragma once
#include <vector>

#include "engine/core/Rect.h"
#include "engine/ui/VisualState.h"

namespace engine {

// The root of a tree of elements. It fills the window, and its units are scaled so that it is at least 1280 wide and
// 720 high. World positions of its elements are in screen pixels. A canvas inside another one is drawn in its place in
// the hierarchy or, with an order above 0, above everything else in the outer one. While disabled, it is invisible and
// takes no presses.
class Canvas : public VisualModifier {
 public:
  static void Describe(Description<Canvas>& d);

  int Order() const { return order; }
  void SetOrder(int value) { order = value; }

  bool IsOutermost() const;
  Rect Area() const;  // with the origin in the centre; also corrects the object's position and scale

  void Apply(VisualState& visual) const override;
  void OnEnable() override;
  void OnDisable() override;

  static float UnitsPerPixel();                     // the size of a pixel in canvas units, the same for all canvases
  static const std::vector<Canvas*>& AllEnabled();  // only those on active objects, in no particular order

 private:
  int order = 0;
};

}  // namespace engine
