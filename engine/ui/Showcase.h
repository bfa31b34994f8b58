#pragma once
#include "engine/core/Ref.h"
#include "engine/render/seen/Booth.h"
#include "engine/ui/Element.h"

namespace engine {

// Shows models inside the interface: what stands in the booth that is its child of that name, as large as it fits.
class Showcase : public Element {
 public:
  static void Describe(Description<Showcase>& d);
  void Paint(Painter& painter) const override;

 private:
  Ref<Booth> booth;
};

}  // namespace engine
