/*
 * Adds one sprite to the draw list per call of Draw, placed by its object and dimmed by the share
 * that is gone.
 */
#include "engine/render/seen/SpriteView.h"

#include "engine/scene/Description.h"

namespace engine {

void SpriteView::Describe(Description<SpriteView>& d) {
  d.Field("kind", &SpriteView::kind);
  d.Field("size", &SpriteView::size);
  d.Field("upright", &SpriteView::upright);
  d.Field("colour", &SpriteView::colour);
  d.Field("strength", &SpriteView::strength);
}

void SpriteView::Draw(DrawList& list) {
  const Object& owner = Owner();
  // Only x of the world scale sets the size. Once wholly gone, the sprite is still added, with
  // strength 0.
  list.sprites.push_back({.kind = kind,
                          .position = owner.Position() - up * Sunk(list),
                          .size = size * owner.WorldScale().x,
                          .along = upright ? owner.Up() : Vector3{},
                          .light = Shining(colour, strength * (1 - Gone(list)))});
}

}  // namespace engine
