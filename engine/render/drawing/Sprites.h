#pragma once
#include <cstdint>

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// The colours of effects, which also determine how an effect blends with what is behind it.

// Adds light. Strength may exceed 1.
inline Colour AdditiveColour(Colour colour, float strength) {
  const Colour light = colour.Linear() * strength;
  return light.WithAlpha(0);
}
// Adds light, but also covers part of what is behind, so that the colour stays true on a floor of a different colour.
inline Colour SemiAdditiveColour(Colour colour, float strength) {
  return AdditiveColour(colour, strength).WithAlpha(0.55f * (strength < 1 ? strength : 1));
}
// Covers this fraction of what is behind; below 1, the rest shows through.
inline Colour AlphaBlendedColour(Colour colour, float fraction) {
  const Colour light = colour.Linear() * fraction;
  return light.WithAlpha(fraction);
}

enum class SpriteKind : uint32_t {
  Disc,    // bright in the middle, with soft edges
  Facet,   // a diamond with hard edges
  Streak,  // a spark with thin ends
  Smoke,   // softer than a disc
  Mist,    // smoke that covers the view several times; left out if there is no graphics card
  Line,    // with hard edges, for debugging
};

// A small flat shape that faces the camera. Uploaded as it is: the shaders in EffectShaders.cpp read the members in
// this order.
struct Sprite {
  SpriteKind kind = SpriteKind::Disc;
  Vector3 position;
  Vector2 size{1, 1};
  float turn = 0;  // degrees, clockwise on the screen
  Vector3 along;   // if set, the sprite's height follows this direction in the world
  Colour light;    // from AdditiveColour, SemiAdditiveColour or AlphaBlendedColour
  // Tells the particles of a component apart. Later ones have higher numbers. The shaders don't need it.
  uint32_t particle = 0;
  bool operator==(const Sprite&) const = default;
};

}  // namespace engine
