#include "engine/render/shapes/Solid.h"

#include <stdexcept>

namespace engine {

namespace {

constexpr float minBevel = 0.01f;

Vector3 CentreOf(const Solid::Facet& facet) {
  Vector3 sum;
  for (Vector3 corner : facet) sum += corner;
  return sum / static_cast<float>(facet.size());
}

// Adds a facet whose corners are listed in either direction. If it would face `inside`, a point in the solid, it is
// flipped.
void AddFacet(Solid& solid, Solid::Facet facet, Vector3 inside = {}) {
  if (Dot(NormalOf(facet), CentreOf(facet) - inside) < 0) std::reverse(facet.begin(), facet.end());
  solid.facets.push_back(std::move(facet));
}

Vector3 OnCircle(float radius, float height, float turns) {
  const float angle = turns * 360 * degreesToRadians;
  return {radius * std::cos(angle), height, radius * std::sin(angle)};
}

Solid PlainBox(Vector3 half) {
  Solid box;
  for (float side : {-1.0f, 1.0f}) {
    const Vector3 h = half * side;
    AddFacet(box, {{h.x, h.y, h.z}, {h.x, -h.y, h.z}, {h.x, -h.y, -h.z}, {h.x, h.y, -h.z}});
    AddFacet(box, {{h.x, h.y, h.z}, {h.x, h.y, -h.z}, {-h.x, h.y, -h.z}, {-h.x, h.y, h.z}});
    AddFacet(box, {{h.x, h.y, h.z}, {-h.x, h.y, h.z}, {-h.x, -h.y, h.z}, {h.x, -h.y, h.z}});
  }
  return box;
}

// A box whose edges and corners are cut off. Instead of each corner, there are three, one on each face that meets
// there:
//
//        +-----+          This is its outline, with x to the right and y upwards. On the left, the + at the top is
//       /       \         onY(-1, 1, 1), and the one below it is onX(-1, 1, 1).
//      +         +
//      |         |
//
// The signs passed to them say which corner of the box is meant.
Solid BevelledBox(Vector3 half, float bevel) {
  const Vector3 inner = half - one * bevel;
  const auto onX = [&](float x, float y, float z) { return Vector3{x * half.x, y * inner.y, z * inner.z}; };
  const auto onY = [&](float x, float y, float z) { return Vector3{x * inner.x, y * half.y, z * inner.z}; };
  const auto onZ = [&](float x, float y, float z) { return Vector3{x * inner.x, y * inner.y, z * half.z}; };

  Solid box;
  for (float a : {-1.0f, 1.0f}) {
    // Faces
    AddFacet(box, {onX(a, 1, 1), onX(a, 1, -1), onX(a, -1, -1), onX(a, -1, 1)});
    AddFacet(box, {onY(1, a, 1), onY(1, a, -1), onY(-1, a, -1), onY(-1, a, 1)});
    AddFacet(box, {onZ(1, 1, a), onZ(1, -1, a), onZ(-1, -1, a), onZ(-1, 1, a)});
    for (float b : {-1.0f, 1.0f}) {
      // Edges: each joins two faces.
      AddFacet(box, {onX(a, b, 1), onX(a, b, -1), onY(a, b, -1), onY(a, b, 1)});
      AddFacet(box, {onY(1, a, b), onY(-1, a, b), onZ(-1, a, b), onZ(1, a, b)});
      AddFacet(box, {onZ(a, 1, b), onZ(a, -1, b), onX(a, -1, b), onX(a, 1, b)});
      // Corners: each joins three faces.
      for (float c : {-1.0f, 1.0f}) AddFacet(box, {onX(a, b, c), onY(a, b, c), onZ(a, b, c)});
    }
  }
  return box;
}

using Outline = std::vector<Vector2>;

// Whether a corner is to the left of the line from `a` to `b`, or on it
bool IsLeft(Vector2 a, Vector2 b, Vector2 corner) {
  const Vector2 line = b - a, offset = corner - a;
  return line.x * offset.y - line.y * offset.x > -1e-6f;
}

bool IsClockwise(const Outline& outline) {
  float area = 0;
  for (size_t i = 0; i < outline.size(); ++i) {
    const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
    area += (a.x * b.y - a.y * b.x) / 2;
  }
  return area < 0;
}

// The next functions expect a counterclockwise outline.

bool IsConvex(const Outline& outline) {
  const size_t count = outline.size();
  for (size_t i = 0; i < count; ++i) {
    if (!IsLeft(outline[i], outline[(i + 1) % count], outline[(i + 2) % count])) return false;
  }
  return true;
}

// Whether the triangle of the first three corners is inside the outline, and touches no other corner.
bool BeginsWithEar(const Outline& outline) {
  const Vector2 a = outline[0], b = outline[1], c = outline[2];
  if (!IsLeft(a, b, c)) return false;
  return std::none_of(outline.begin() + 3, outline.end(),
                      [&](Vector2 other) { return IsLeft(a, b, other) && IsLeft(b, c, other) && IsLeft(c, a, other); });
}

// Facets must be convex. If an outline has notches, this cuts off triangles until the rest has none ("ear clipping").
std::vector<Outline> ConvexPieces(Outline outline) {
  std::vector<Outline> pieces;
  while (!IsConvex(outline)) {
    for (size_t tried = 0; !BeginsWithEar(outline); ++tried) {
      if (tried == outline.size()) throw std::invalid_argument("the outline of the plate crosses itself");
      std::ranges::rotate(outline, outline.begin() + 1);
    }
    pieces.push_back({outline[0], outline[1], outline[2]});
    outline.erase(outline.begin() + 1);
  }
  pieces.push_back(std::move(outline));
  return pieces;
}

}  // namespace

Vector3 NormalOf(const Solid::Facet& facet) {
  Vector3 sum;
  for (size_t i = 2; i < facet.size(); ++i) sum += Cross(facet[i - 1] - facet[0], facet[i] - facet[0]);
  const float length = Length(sum);
  return length > 1e-12f ? sum / length : up;
}

Solid Solid::Box(Vector3 size, float bevel, Vector2 top) {
  const Vector3 half = size * 0.5f;
  bevel = std::min(bevel, 0.49f * std::min({size.x, size.y, size.z}));
  Solid box = bevel < minBevel ? PlainBox(half) : BevelledBox(half, bevel);
  if (top == Vector2{1, 1}) return box;

  // The higher a corner is, the more of the upper end's size it gets.
  for (Facet& facet : box.facets) {
    for (Vector3& corner : facet) {
      const float height = corner.y / size.y + 0.5f;
      corner.x *= Lerp(1, top.x, height);
      corner.z *= Lerp(1, top.y, height);  // `top` has no height, so its y is the depth
    }
  }
  return box;
}

Solid Solid::Cylinder(float bottomRadius, float topRadius, float height, int sides, float phase) {
  Solid cylinder;
  Facet bottom, top;
  const float half = height / 2;
  for (int i = 0; i < sides; ++i) {
    const float here = (i + phase) / sides, next = (i + 1 + phase) / sides;
    const Vector3 bottomHere = OnCircle(bottomRadius, -half, here), bottomNext = OnCircle(bottomRadius, -half, next);
    const Vector3 topHere = OnCircle(topRadius, half, here), topNext = OnCircle(topRadius, half, next);
    if (topRadius <= 0) {
      AddFacet(cylinder, {bottomHere, bottomNext, topHere});  // ends in a point
    } else if (bottomRadius <= 0) {
      AddFacet(cylinder, {bottomHere, topNext, topHere});  // begins with a point
    } else {
      AddFacet(cylinder, {bottomHere, bottomNext, topNext, topHere});
    }
    bottom.push_back(bottomHere);
    top.push_back(topHere);
  }
  if (bottomRadius > 0) AddFacet(cylinder, std::move(bottom));
  if (topRadius > 0) AddFacet(cylinder, std::move(top));
  return cylinder;
}

Solid Solid::Ball(Vector3 radii, bool fine) {
  constexpr float t = 1.6180340f;  // the golden ratio, for the corners of an icosahedron
  constexpr Vector3 corners[] = {{-1, t, 0},  {1, t, 0},  {-1, -t, 0}, {1, -t, 0}, {0, -1, t},  {0, 1, t},
                                 {0, -1, -t}, {0, 1, -t}, {t, 0, -1},  {t, 0, 1},  {-t, 0, -1}, {-t, 0, 1}};
  constexpr int triangles[][3] = {{0, 11, 5},  {0, 5, 1},  {0, 1, 7},  {0, 7, 10}, {0, 10, 11}, {1, 5, 9}, {5, 11, 4},
                                  {11, 10, 2}, {10, 7, 6}, {7, 1, 8},  {3, 9, 4},  {3, 4, 2},   {3, 2, 6}, {3, 6, 8},
                                  {3, 8, 9},   {4, 9, 5},  {2, 4, 11}, {6, 2, 10}, {8, 6, 7},   {9, 8, 1}};
  const auto onBall = [&](Vector3 direction) {
    const Vector3 v = Normalized(direction);
    return Vector3{v.x * radii.x, v.y * radii.y, v.z * radii.z};
  };

  Solid ball;
  for (const auto& [i, j, k] : triangles) {
    const Vector3 a = corners[i], b = corners[j], c = corners[k];
    if (!fine) {
      AddFacet(ball, {onBall(a), onBall(b), onBall(c)});
      continue;
    }
    const Vector3 ab = a + b, bc = b + c, ca = c + a;
    AddFacet(ball, {onBall(a), onBall(ab), onBall(ca)});
    AddFacet(ball, {onBall(ab), onBall(b), onBall(bc)});
    AddFacet(ball, {onBall(ca), onBall(bc), onBall(c)});
    AddFacet(ball, {onBall(ab), onBall(bc), onBall(ca)});
  }
  return ball;
}

Solid Solid::Gem(Vector3 radii, int sides, float waist, float phase) {
  Solid gem;
  const Vector3 top{0, radii.y, 0}, bottom{0, -radii.y, 0};
  const auto corner = [&](int i) {
    const Vector3 v = OnCircle(1, waist * radii.y, (i + phase) / sides);
    return Vector3{v.x * radii.x, v.y, v.z * radii.z};
  };
  for (int i = 0; i < sides; ++i) {
    const Vector3 inside{0, waist * radii.y, 0};
    AddFacet(gem, {corner(i), corner(i + 1), top}, inside);
    AddFacet(gem, {corner(i), corner(i + 1), bottom}, inside);
  }
  return gem;
}

Solid Solid::Ring(float radius, float tubeRadius, int sides, int tubeSides, float from, float to) {
  Solid ring;
  ring.convex = false;
  const bool closed = to - from >= 360;
  const auto centre = [&](int i) {  // of the tube, at the beginning of a side
    const float angle = Lerp(from, to, static_cast<float>(i) / sides) * degreesToRadians;
    return Vector3{std::cos(angle), std::sin(angle), 0} * radius;
  };
  const auto corner = [&](int i, int j) {  // on the tube around it
    const Vector3 c = centre(i), outwards = Normalized(c);
    constexpr float halfStep = 0.5f;  // puts a flat side on the outside, not an edge
    const float angle = (j + halfStep) / tubeSides * 360 * degreesToRadians;
    return c + outwards * (tubeRadius * std::cos(angle)) + forward * (tubeRadius * std::sin(angle));
  };
  const auto end = [&](int i) {
    Facet cut;
    for (int j = 0; j < tubeSides; ++j) cut.push_back(corner(i, j));
    return cut;
  };

  for (int i = 0; i < sides; ++i) {
    const Vector3 inside = (centre(i) + centre(i + 1)) * 0.5f;
    for (int j = 0; j < tubeSides; ++j) {
      AddFacet(ring, {corner(i, j), corner(i + 1, j), corner(i + 1, j + 1), corner(i, j + 1)}, inside);
    }
  }
  if (!closed) {
    AddFacet(ring, end(0), centre(1));
    AddFacet(ring, end(sides), centre(sides - 1));
  }
  return ring;
}

Solid Solid::Plate(float thickness, std::span<const Vector2> outline) {
  Outline corners(outline.begin(), outline.end());
  if (IsClockwise(corners)) std::ranges::reverse(corners);
  const float front = thickness / 2, back = -front;
  const auto at = [](Vector2 corner, float z) { return Vector3{corner.x, corner.y, z}; };

  Solid plate;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vector2 a = corners[i], b = corners[(i + 1) % corners.size()];
    const Vector2 inwards{a.y - b.y, b.x - a.x};
    AddFacet(plate, {at(a, front), at(b, front), at(b, back), at(a, back)}, at((a + b) / 2 + inwards, 0));
  }
  const std::vector<Outline> pieces = ConvexPieces(std::move(corners));
  plate.convex = pieces.size() == 1;
  for (const float z : {front, back}) {
    for (const Outline& piece : pieces) {
      Facet facet;
      for (const Vector2 corner : piece) facet.push_back(at(corner, z));
      AddFacet(plate, std::move(facet));
    }
  }
  return plate;
}

Solid Solid::Sheet(Facet facet) {
  Solid sheet;
  sheet.facets.push_back(std::move(facet));
  sheet.convex = false;  // it has no inside that could hide others
  return sheet;
}

Solid&& Solid::Painted(Colour newColour, float newGlow) && {
  colour = newColour;
  glow = newGlow;
  return std::move(*this);
}

Solid&& Solid::Facing(Vector3 direction, float minDot) && {
  std::erase_if(facets, [&](const Facet& facet) { return Dot(NormalOf(facet), direction) < minDot; });
  convex = false;  // it is open now, so nothing can be hidden inside it
  return std::move(*this);
}

Solid Solid::Transformed(const Matrix& transform) const {
  Solid result = *this;
  const bool mirrors = Dot(Cross(transform.TransformDirection(right), transform.TransformDirection(up)),
                           transform.TransformDirection(forward)) < 0;
  for (Facet& facet : result.facets) {
    for (Vector3& corner : facet) corner = transform.TransformPoint(corner);
    if (mirrors) std::reverse(facet.begin(), facet.end());
  }
  return result;
}

Solid Solid::Mirrored() const {
  return Transformed(Matrix::FromTransform({}, {}, {-1, 1, 1}));
}

}  // namespace engine
