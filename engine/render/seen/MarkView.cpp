/*
 * Adds one mark at the object's place, with the same colour in its centre as on its surface.
 */
#include "engine/render/seen/MarkView.h"

#include "engine/scene/Description.h"

namespace engine {

void MarkView::Describe(Description<MarkView>& d) {
  FIELDS(inner, outer, surface, softness);
}

void MarkView::Draw(DrawList& list) {
  const Object& owner = Owner();
  // Only the x scale counts, so an unevenly scaled object doesn't distort its mark.
  const float scale = owner.WorldScale().x;
  list.marks.push_back({.position = owner.Position(),
                        .inner = inner * scale,
                        .outer = outer * scale,
                        .centre = Covering(surface, surface.a),
                        .surface = Covering(surface, surface.a),
                        .softness = softness * scale});
}

}  // namespace engine
