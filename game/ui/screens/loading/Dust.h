#pragma once
#include "engine/ui/Element.h"

namespace ui {

// Specks that drift slowly through its element.
class Dust : public engine::Element {
 public:
  static void Describe(engine::Description<Dust>& d);
  void Paint(engine::Painter& painter) const override;
};

}  // namespace ui
