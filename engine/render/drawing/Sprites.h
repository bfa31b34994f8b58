#pragma once
#include <cstdint>

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// What effects are made of: light is added to the picture, smoke lies over it. Strength may exceed 1.
inline Colour Shining(Colour colour, float strength) {
  const Colour light = colour.Linear() * strength;
  return light.WithAlpha(0);
}
// Light that outshines a part of what is behind it, so that its colour stays true on a floor of another.
inline Colour Glaring(Colour colour, float strength) {
  return Shining(colour, strength).WithAlpha(0.55f * (strength < 1 ? strength : 1));
}
// Covers a share of what is behind; below 1 the light passes through as well.
inline Colour Covering(Colour colour, float share) {
  const Colour light = colour.Linear() * share;
  return light.WithAlpha(share);
}

enum class SpriteKind : uint32_t {
  Disc,    // bright in the middle, soft towards its edge
  Facet,   // a hard diamond
  Streak,  // a spark, thin at its ends
  Smoke,   // softer than a disc
  Line,    // hard, for developers
};

// A small flat thing that faces the camera.
struct Sprite {
  SpriteKind kind = SpriteKind::Disc;
  Vector3 position;
  Vector2 size{1, 1};
  float turn = 0;  // degrees, clockwise on the screen
  Vector3 along;   // if given, its height follows this direction of the world
  Colour light;    // from Shining or Covering
  bool operator==(const Sprite&) const = default;
};

}  // namespace engine
