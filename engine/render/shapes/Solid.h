#pragma once
#include <span>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Matrix.h"

namespace engine {

// A body of flat facets, from which models and rooms are put together when content is read. All are centred on the
// origin, with y as their axis; rings and plates lie in the x-y plane.
struct Solid {
  using Facet = std::vector<Vector3>;  // a convex outline, clockwise seen from outside

  std::vector<Facet> facets;
  bool convex = true;
  Colour colour;
  float glow = 0;

  // `top` is the size of the upper end against the lower one. A bevel too narrow to be seen is left out.
  static Solid Box(Vector3 size, float bevel, Vector2 top = {1, 1});
  static Solid Box(Vector3 size) { return Box(size, 0.14f * std::min({size.x, size.y, size.z})); }
  // The first corner stands `phase` steps from the x axis.
  static Solid Cylinder(float bottomRadius, float topRadius, float height, int sides = 8, float phase = 0.5f);
  static Solid Ball(Vector3 radii, bool fine = true);  // 80 facets, else 20
  // Two pyramids; their common waist lies at this share of the upper one's height.
  static Solid Gem(Vector3 radii, int sides = 6, float waist = 0.15f, float phase = 0);
  // The arc runs from the x axis towards y, in degrees.
  static Solid Ring(float radius, float tube, int sides = 12, int tubeSides = 6, float from = 0, float to = 360);
  static Solid Plate(float thickness, std::span<const Vector2> outline);

  Solid&& Painted(Colour with, float itsGlow = 0) &&;
  // Keeps only what looks that way, at least so much: nobody ever sees the rest.
  Solid&& Facing(Vector3 direction, float least = 0.1f) &&;
  Solid Placed(const Matrix& place) const;
  Solid Mirrored() const;  // in x
};

Vector3 NormalOf(const Solid::Facet& facet);

}  // namespace engine
