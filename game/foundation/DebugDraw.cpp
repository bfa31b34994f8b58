/*
 * Builds closed outlines from single debug lines, one for each side. A circle is approximated by a
 * polygon.
 */
#include "game/foundation/DebugDraw.h"

#include "engine/render/drawing/DebugLines.h"
#include "game/foundation/geometry/Ground.h"

namespace foundation {

void DebugDraw::Rect(const engine::Rect& rect, engine::Colour colour) {
  const engine::Vector3 corners[] = {To3(rect.Min(), up), To3({rect.x, rect.MaxY()}, up), To3(rect.Max(), up),
                                     To3({rect.MaxX(), rect.y}, up)};
  // The remainder joins the last corner to the first.
  for (size_t i = 0; i < 4; ++i) engine::DebugLines::Line(corners[i], corners[(i + 1) % 4], colour);
}

void DebugDraw::Radius(engine::Vector3 centre, float radius, engine::Colour colour, float duration) {
  constexpr int sides = 18;
  // Corners are 20 degrees apart: 90, 70, 50 and so on. Corner 18, at -270, coincides with corner
  // 0 and closes the outline.
  const auto corner = [&](int i) { return centre + To3(AngleToDir(90 - i * 360.0f / sides)) * radius; };
  for (int i = 0; i < sides; ++i) engine::DebugLines::Line(corner(i), corner(i + 1), colour, duration);
}

}  // namespace foundation
