/*
 * Builds the trail of a swing anew in each frame from the effect's current share and strength, so
 * no points are kept between frames. The arc first grows up to the blade, then stays whole while
 * the inherited strength fades it.
 */
#include "engine/render/SwingArc.h"

#include <array>

#include "engine/scene/Description.h"

namespace engine {

void SwingArc::Describe(Description<SwingArc>& d) {
  d.Inherit<Timed>();
  d.Field("angle", &SwingArc::angle);
  d.Field("radius", &SwingArc::radius);
  d.Field("height", &SwingArc::height);
  d.Field("sweep", &SwingArc::sweep);
  d.Field("inner", &SwingArc::inner);
  d.Field("outer", &SwingArc::outer);
  d.Field("strength", &SwingArc::strength);
}

void SwingArc::Draw(DrawList& list) {
  constexpr int pieces = 30;
  const Moment now = Now();
  // With a sweep of 0.4, half the arc is there at a share of 0.2, and all of it from 0.4 on.
  const float drawn = std::min(now.share / sweep, 1.0f);
  if (now.strength <= 0 || drawn <= 0) return;

  std::array<TrailPoint, pieces + 1> points;
  for (int i = 0; i <= pieces; ++i) {
    const float behind = 1 - static_cast<float>(i) / pieces;  // the blade is at the last point
    const float way = drawn * (1 - behind);
    // An angle of 160 runs from 80 degrees on the right, through straight ahead, to 80 on the
    // left.
    const float direction = angle * (0.5f - way) * degreesToRadians;
    const Vector3 out{std::sin(direction), 0, std::cos(direction)};
    const Vector3 up{0, Lerp(height.x, height.y, way), 0};
    // Zero at the tail and full at the blade; halfway it is 0.5 * 0.75 = 0.375.
    const float shown = now.strength * (1 - behind) * (1 - behind * behind);
    points[static_cast<size_t>(i)] = {.inner = Owner().ToWorld().Point(out * radius.x + up),
                                      .outer = Owner().ToWorld().Point(out * radius.y + up),
                                      .innerLight = Glaring(inner, shown * 0.5f),
                                      .outerLight = Glaring(outer, shown * strength)};
  }
  list.AddTrail(points);
}

}  // namespace engine
