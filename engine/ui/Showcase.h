#pragma once
#include "engine/core/Ref.h"
#include "engine/render/components/PreviewStage.h"
#include "engine/ui/Element.h"

namespace engine {

// Shows models inside the interface: the contents of the PreviewStage on its child "PreviewStage", as large as they
// fit.
class Showcase : public Element {
 public:
  static void Describe(Description<Showcase>& d);
  void Paint(Painter& painter) const override;

 private:
  Ref<PreviewStage> previewStage;
};

}  // namespace engine
