#pragma once
#include "engine/ui/Element.h"

namespace ui {

// Specks of dust that drift slowly across the element.
class Dust : public engine::Element {
 public:
  static void Describe(engine::Description<Dust>& d);
  void Paint(engine::Painter& painter) const override;
};

}  // namespace ui
