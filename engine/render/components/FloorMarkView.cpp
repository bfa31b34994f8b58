/*
 * Adds a ring or disc to the draw list's floor marks, with the same colour at both ends.
 */
#include "engine/render/components/FloorMarkView.h"

#include "engine/scene/Description.h"

namespace engine {

void FloorMarkView::Describe(Description<FloorMarkView>& d) {
  FIELDS(inner, outer, colour, softness);
}

void FloorMarkView::Draw(DrawList& list) {
  const Object& owner = Owner();
  // Radii and softness grow together: at a scale of 2, a softness of 0.02 becomes 0.04.
  const float scale = owner.WorldScale().x;
  list.marks.push_back({.position = owner.Position(),
                        .innerRadius = inner * scale,
                        .outerRadius = outer * scale,
                        .startColour = AlphaBlendedColour(colour, colour.a),
                        .endColour = AlphaBlendedColour(colour, colour.a),
                        .softness = softness * scale});
}

}  // namespace engine
