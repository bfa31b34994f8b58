#pragma once
#include <vector>

#include "engine/core/Rect.h"
#include "engine/ui/Sight.h"

namespace engine {

// What carries elements over the screen. It fills the window and is at least 1280 wide and 720 high; the pixel of an
// element on the screen is its position in the world. A canvas within another one draws in its place, or, with a higher
// order, above all else in the outer one. Disabled, it shows nothing and takes no presses.
class Canvas : public Influence {
 public:
  static void Describe(Description<Canvas>& d);

  int Order() const { return order; }
  void SetOrder(int value) { order = value; }

  bool IsOutermost() const;
  Rect Area() const;  // its origin is the middle; the object is kept in its place

  void Apply(Sight& sight) const override;
  void OnEnable() override;
  void OnDisable() override;

  static float Unit();                         // the size of a pixel on every canvas
  static const std::vector<Canvas*>& Shown();  // those that run, without order

 private:
  int order = 0;
};

}  // namespace engine
