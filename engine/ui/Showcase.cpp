#include "engine/ui/Showcase.h"

#include "engine/scene/Description.h"

namespace engine {

void Showcase::Describe(Description<Showcase>& d) {
  d.Inherit<Element>();
  d.Field("booth", &Showcase::booth);
}

void Showcase::Paint(Painter& painter) const {
  if (const Picture seen = booth->Shown(); seen.texture) painter.Draw(seen, Local(), colour);
}

}  // namespace engine
