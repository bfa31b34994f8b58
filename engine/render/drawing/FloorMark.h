#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

namespace engine {

// A figure of light on the floor: a ring, a disc, or a sector or strip that warns of a blow.
struct FloorMark {
  Vector3 position;
  float facing = 0;   // degrees about the vertical, where a sector points
  float angle = 360;  // how wide it opens
  float inner = 0;    // radius of the hole
  float outer = 1;    // radius
  float filled = 1;   // share of the way outwards that is covered already; the rest is paler
  Colour centre;      // the surface near the middle, from Shining or Covering
  Colour surface;     // and near the outer edge
  Colour edge;        // its outline
  float edgeWidth = 0;
  float softness = 0.02f;  // over how much it fades at its borders
  Vector2 widths;          // of a strip, where it begins and at its end; it reaches `outer` far ahead
  bool operator==(const FloorMark&) const = default;
};

}  // namespace engine
