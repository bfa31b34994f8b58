#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// A glowing shape on the floor: a ring or disc, or a sector or strip that warns of an attack. Uploaded as it is: the
// shaders in EffectShaders.cpp read the members in this order.
struct FloorMark {
  Vector3 position;
  float facing = 0;   // direction of a sector, in degrees about the vertical axis
  float angle = 360;  // of the sector, in degrees
  float inner = 0;    // radius of the hole
  float outer = 1;    // radius
  float filled = 1;   // how far the fill has spread outwards, from 0 to 1; the rest is paler
  Colour centre;      // fill colour near the middle, from AdditiveColour, SemiAdditiveColour or AlphaBlendedColour
  Colour surface;     // fill colour near the outer edge
  Colour edge;        // colour of the outline
  float edgeWidth = 0;
  float softness = 0.02f;  // width over which its edges fade
  Vector2 widths;          // makes it a strip, this wide at its start and at its end; `outer` is its length
  bool operator==(const FloorMark&) const = default;
};

}  // namespace engine
