#pragma once
#include <vector>

#include "engine/ui/Element.h"

namespace tutorial {

// Darkens everything except one control, which gets a frame. The four dark sides block all presses; only the control
// can be pressed.
class Darkness : public engine::Element {
 public:
  static void Describe(engine::Description<Darkness>& d);

  void Surround(const engine::Rect& control);  // in local coordinates; an empty rect leaves no hole
  void Paint(engine::Painter& painter) const override;

 private:
  engine::Rect hole;
  std::vector<engine::Ref<engine::Element>> sides;  // left, right, below, above
};

}  // namespace tutorial
