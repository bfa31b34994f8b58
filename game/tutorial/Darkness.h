#pragma once
#include <vector>

#include "engine/ui/Element.h"

namespace tutorial {

// The dark over everything but one control, which it frames. Its four sides take all presses; those on the control
// reach it.
class Darkness : public engine::Element {
 public:
  static void Describe(engine::Description<Darkness>& d);

  void Surround(const engine::Rect& control);  // in its own space; without size, nothing is left out
  void Paint(engine::Painter& painter) const override;

 private:
  engine::Rect hole;
  std::vector<engine::Ref<engine::Element>> sides;  // left, right, below, above
};

}  // namespace tutorial
