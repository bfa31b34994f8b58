/*
 * Keeps a list of coloured lines with expiry times and turns them into line sprites whenever Draw
 * is called. Spheres are stored as ordinary lines, so they follow the same rules. Expired lines
 * are removed both when one is added and when they are drawn.
 */
#include "engine/render/drawing/DebugLines.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"

namespace engine {

namespace {

struct Line {
  Vector3 from, to;
  Colour colour;
  double expires;
};
struct State {
  bool shown = false;
  std::vector<Line> lines;
};
PerWorld<State> state;

void RemoveExpired() {
  // The comparison is strict, so a line with a duration of 0 stays until the time has moved on.
  std::erase_if(state->lines, [](const Line& line) { return line.expires < Time::Now(); });
}

}  // namespace

void DebugLines::Show(bool value) {
  state->shown = value;
  // Either value empties the list, even if it was already shown.
  state->lines.clear();
}

bool DebugLines::Shown() {
  return state->shown;
}

void DebugLines::Line(Vector3 from, Vector3 to, Colour colour, float seconds) {
  if (!Shown()) return;
  RemoveExpired();
  state->lines.push_back({from, to, colour, Time::Now() + seconds});
}

void DebugLines::Sphere(Vector3 centre, float radius, Colour colour, float seconds) {
  constexpr int sides = 18;
  // Three circles around the centre, one in each plane, with 18 lines each.
  const Vector3 axes[][2] = {{right, up}, {up, forward}, {forward, right}};
  for (const auto& [x, y] : axes) {
    const auto at = [&](int side) {
      const float angle = 360.0f / sides * static_cast<float>(side) * degreesToRadians;
      return centre + (x * std::cos(angle) + y * std::sin(angle)) * radius;
    };
    // The last line ends at side 18, which is 360 degrees, and so closes the circle.
    for (int side = 0; side < sides; ++side) Line(at(side), at(side + 1), colour, seconds);
  }
}

void DebugLines::Draw(DrawList& list) {
  constexpr float width = 0.03f;
  if (!Shown()) return;
  RemoveExpired();
  for (const auto& line : state->lines) {
    // The sprite is centred halfway between the ends, and its height spans their distance.
    list.sprites.push_back({.kind = SpriteKind::Line,
                            .position = (line.from + line.to) / 2,
                            .size = {width, Distance(line.from, line.to)},
                            .along = line.to - line.from,
                            .light = AlphaBlendedColour(line.colour, 1)});
  }
}

}  // namespace engine
