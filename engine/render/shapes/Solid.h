#pragma once
#include <algorithm>
#include <span>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Matrix.h"

namespace engine {

// A solid made of flat facets. Models and rooms are assembled from solids when content is loaded. All shapes are
// centred on the origin, with y as their axis; rings and plates are in the x-y plane.
struct Solid {
  using Facet = std::vector<Vector3>;  // a convex polygon, clockwise seen from outside

  std::vector<Facet> facets;
  bool convex = true;  // then models omit whatever is inside it
  Colour colour;
  float glow = 0;

  // `top` is the size of the upper end relative to the lower one. A bevel too narrow to be seen is omitted.
  static Solid Box(Vector3 size, float bevel, Vector2 top = {1, 1});
  static Solid Box(Vector3 size) { return Box(size, 0.14f * std::min({size.x, size.y, size.z})); }
  // `phase` rotates the corners: 0 puts one on the x axis, .5 the middle of a side.
  static Solid Cylinder(float bottomRadius, float topRadius, float height, int sides = 8, float phase = 0.5f);
  static Solid Ball(Vector3 radii, bool fine = true);  // 80 facets if fine, otherwise 20
  // Two pyramids with a common base, which is `waist * radii.y` above the centre.
  static Solid Gem(Vector3 radii, int sides = 6, float waist = 0.15f, float phase = 0);
  // `from` and `to` are in degrees, from the x axis towards the y axis.
  static Solid Ring(float radius, float tubeRadius, int sides = 12, int tubeSides = 6, float from = 0, float to = 360);
  static Solid Plate(float thickness, std::span<const Vector2> outline);
  static Solid Sheet(Facet facet);  // without thickness, and only visible from the front

  Solid&& Painted(Colour newColour, float newGlow = 0) &&;
  // Keeps only the facets that face this direction, for things that are never seen from elsewhere. `minDot` is the
  // smallest dot product of normal and direction to keep.
  Solid&& Facing(Vector3 direction, float minDot = 0.1f) &&;
  Solid Transformed(const Matrix& transform) const;
  Solid Mirrored() const;  // with x negated
};

Vector3 NormalOf(const Solid::Facet& facet);

}  // namespace engine
