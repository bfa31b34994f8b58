#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/IconName.h"

namespace ui {

// One to six of a kind, heaped up: the larger the heap, the more there is to get.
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
