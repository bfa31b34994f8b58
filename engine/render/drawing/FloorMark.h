#pragma once
#include <array>

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// A glowing shape on the floor: a ring or disc, or a sector or strip that warns of an attack. Uploaded as it is: the
// shaders in EffectShaders.cpp read the members in this order.
struct FloorMark {
  Vector3 position;
  float facing = 0;       // direction of a sector, in degrees about the vertical axis
  float angle = 360;      // of the sector, in degrees
  float innerRadius = 0;  // of a ring, otherwise 0
  float outerRadius = 1;  // for a strip, this is its length
  float filled = 1;       // how far the fill has spread outwards, from 0 to 1; the rest is paler
  // Of the fill at its start and at its end, and of the outline. From AdditiveColour, SemiAdditiveColour or
  // AlphaBlendedColour.
  Colour startColour, endColour, outlineColour;
  float outlineWidth = 0;
  float softness = 0.02f;  // width over which its edges fade
  Vector2 stripWidths;     // at its start and at its end; 0 if the mark isn't a strip

  // On uneven ground, a mark consists of several tiles. Each is a FloorMark of its own, which only draws the part of
  // the mark in this rectangle. Its sides are parallel to the x and z axes, and its corners are offsets from
  // `position`.
  Vector2 tileStart{-1e3f, -1e3f}, tileEnd{1e3f, 1e3f};
  std::array<float, 4> tileHeights{};  // above `position`, at (start x, start z), (end x, start z), then at end z
  bool operator==(const FloorMark&) const = default;
};

}  // namespace engine
