#include "engine/render/components/FloorMarkView.h"

#include "engine/scene/Description.h"

namespace engine {

void FloorMarkView::Describe(Description<FloorMarkView>& d) {
  FIELDS(inner, outer, colour, softness);
}

void FloorMarkView::Draw(DrawList& list) {
  const Object& owner = Owner();
  const float scale = owner.WorldScale().x;
  list.marks.push_back({.position = owner.Position(),
                        .inner = inner * scale,
                        .outer = outer * scale,
                        .centre = AlphaBlendedColour(colour, colour.a),
                        .surface = AlphaBlendedColour(colour, colour.a),
                        .softness = softness * scale});
}

}  // namespace engine
