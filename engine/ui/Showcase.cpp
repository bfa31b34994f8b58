/*
 * Draws the output of a stage in the middle of the element, keeping its proportions, or nothing
 * while there is no texture.
 */
#include "engine/ui/Showcase.h"

#include "engine/scene/Description.h"

namespace engine {

void Showcase::Describe(Description<Showcase>& d) {
  d.Inherit<Element>();
  FIELDS(previewStage);
}

void Showcase::Paint(Painter& painter) const {
  const TextureRegion output = previewStage->Output();
  if (!output.texture) return;
  const Rect& area = Local();
  // The smaller ratio counts: 200 by 100 in an area of 300 by 300 becomes 300 by 150.
  const Vector2 size =
      previewStage->size * std::min(area.width / previewStage->size.x, area.height / previewStage->size.y);
  const Vector2 corner = area.Centre() - size / 2;
  painter.Draw(output, {corner.x, corner.y, size.x, size.y}, colour);
}

}  // namespace engine
