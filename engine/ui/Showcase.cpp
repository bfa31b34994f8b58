#include "engine/ui/Showcase.h"

#include "engine/scene/Description.h"

namespace engine {

void Showcase::Describe(Description<Showcase>& d) {
  d.Inherit<Element>();
  FIELDS(booth);
}

void Showcase::Paint(Painter& painter) const {
  const Picture seen = booth->Shown();
  if (!seen.texture) return;
  const Rect& room = Local();
  const Vector2 size = booth->size * std::min(room.width / booth->size.x, room.height / booth->size.y);
  const Vector2 corner = room.Centre() - size / 2;
  painter.Draw(seen, {corner.x, corner.y, size.x, size.y}, colour);
}

}  // namespace engine
