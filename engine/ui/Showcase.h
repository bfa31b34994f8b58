#pragma once
#include "engine/core/Ref.h"
#include "engine/render/seen/Booth.h"
#include "engine/ui/Element.h"

namespace engine {

// Shows models inside the interface: the contents of the Booth on its child "Booth", as large as they fit.
class Showcase : public Element {
 public:
  static void Describe(Description<Showcase>& d);
  void Paint(Painter& painter) const override;

 private:
  Ref<Booth> booth;
};

}  // namespace engine
