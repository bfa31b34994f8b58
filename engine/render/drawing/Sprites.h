#pragma once
#include <cstdint>

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// Colours for effects. This one adds light to what is behind it. Strength may exceed 1.
inline Colour Shining(Colour colour, float strength) {
  const Colour light = colour.Linear() * strength;
  return light.WithAlpha(0);
}
// Adds light, but also covers part of what is behind it, so that its colour stays true on a floor of a different
// colour.
inline Colour Glaring(Colour colour, float strength) {
  return Shining(colour, strength).WithAlpha(0.55f * (strength < 1 ? strength : 1));
}
// Covers this fraction of what is behind it; below 1, the rest shows through.
inline Colour Covering(Colour colour, float share) {
  const Colour light = colour.Linear() * share;
  return light.WithAlpha(share);
}

enum class SpriteKind : uint32_t {
  Disc,    // bright in the middle, with soft edges
  Facet,   // a diamond with hard edges
  Streak,  // a spark with thin ends
  Smoke,   // softer than a disc
  Line,    // with hard edges, for debugging
};

// A small flat shape that faces the camera.
struct Sprite {
  SpriteKind kind = SpriteKind::Disc;
  Vector3 position;
  Vector2 size{1, 1};
  float turn = 0;  // degrees, clockwise on the screen
  Vector3 along;   // if set, the sprite's height follows this direction in the world
  Colour light;    // from Shining, Glaring or Covering
  bool operator==(const Sprite&) const = default;
};

}  // namespace engine
