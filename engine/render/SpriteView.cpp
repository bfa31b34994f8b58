/*
 * Adds one sprite per frame to the draw list, placed and scaled by its object and dimmed by how
 * far that has gone.
 */
#include "engine/render/SpriteView.h"

#include "engine/scene/Description.h"

namespace engine {

void SpriteView::Describe(Description<SpriteView>& d) {
  d.Field("kind", &SpriteView::kind);
  d.Field("size", &SpriteView::size);
  d.Field("turn", &SpriteView::turn);
  d.Field("upright", &SpriteView::upright);
  d.Field("colour", &SpriteView::colour);
  d.Field("strength", &SpriteView::strength);
  d.Field("covers", &SpriteView::covers);
}

void SpriteView::Draw(DrawList& list) {
  const Object& owner = Owner();
  // With a strength of 2 and a quarter gone, 1.5 remains.
  const float shown = strength * (1 - Gone(list));
  // Only the scale's x counts, so uneven scaling doesn't distort a sprite. A zero along means that
  // it follows no axis.
  list.sprites.push_back({.kind = kind,
                          .position = owner.Position(),
                          .size = size * owner.WorldScale().x,
                          .turn = turn,
                          .along = upright ? owner.Up() : Vector3{},
                          .light = covers ? Covering(colour, shown) : Shining(colour, shown)});
}

}  // namespace engine
