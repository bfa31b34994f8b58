#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/IconName.h"

namespace ui {

// A pile of one to six identical icons. The bigger the pile, the bigger the pack on sale.
class Pile : public engine::Element {
 public:
  static void Describe(engine::Description<Pile>& d);
  void SetCount(int value) { count = value; }
  void Paint(engine::Painter& painter) const override;

 private:
  engine::IconName icon;
  int count = 1;
};

}  // namespace ui
