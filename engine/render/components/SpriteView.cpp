/*
 * Adds one sprite at the object's position to the draw list, lowered if the object sinks with a
 * wall.
 */
#include "engine/render/components/SpriteView.h"

#include "engine/scene/Description.h"

namespace engine {

void SpriteView::Describe(Description<SpriteView>& d) {
  FIELDS(kind, size, upright, colour, strength);
}

void SpriteView::Draw(DrawList& list) {
  const Object& owner = Owner();
  // Only the x scale counts. At strength 2, a transparency of 0.25 leaves 1.5.
  list.sprites.push_back({.kind = kind,
                          .position = owner.Position() - up * SinkDepth(list),
                          .size = size * owner.WorldScale().x,
                          .along = upright ? owner.Up() : Vector3{},
                          .light = AdditiveColour(colour, strength * (1 - Transparency(list)))});
}

}  // namespace engine
