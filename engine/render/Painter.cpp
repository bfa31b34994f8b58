/*
 * Collects the shapes of a canvas as triangles in one vertex list, divided into runs that share a
 * clip and a texture. Start begins a new canvas and sets its scale. After that each shape first
 * announces its vertices to Extend, which picks or opens the run, and then appends exactly that
 * many. Colours are stored premultiplied.
 */
#include "engine/render/Painter.h"

#include "engine/core/Maths.h"

namespace engine {

namespace {

constexpr float canvasHeight = 720;

Rect Common(const Rect& a, const Rect& b) {
  const Vector2 low{std::max(a.x, b.x), std::max(a.y, b.y)};
  const Vector2 high{std::min(a.MaxX(), b.MaxX()), std::min(a.MaxY(), b.MaxY())};
  // Areas that don't overlap give a size of 0, not a negative one.
  return {low.x, low.y, std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)};
}

bool Clockwise(std::span<const Vector2> outline) {
  float area = 0;
  for (size_t i = 0; i < outline.size(); ++i) {
    const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
    // Adds up to twice the area, with y pointing up: the corners (0, 0), (0, 1), (1, 1), (1, 0)
    // give 2, and the reverse order gives -2.
    area += (b.x - a.x) * (b.y + a.y);
  }
  return area > 0;
}

// From a corner of a clockwise outline, so long that both its sides move outwards by 1.
Vector2 Outwards(Vector2 before, Vector2 corner, Vector2 after) {
  const auto normal = [](Vector2 side) { return Normalized(Vector2{-side.y, side.x}); };
  const Vector2 a = normal(corner - before), b = normal(after - corner);
  const Vector2 middle = a + b;
  // At a right angle `middle` is (1, 1) with a squared length of 2, so the result is (1, 1), which
  // moves both sides by 1. The lower limit of 0.5 keeps the tips of sharp corners from shooting
  // far out.
  return middle * (2 / std::max(LengthSquared(middle), 0.5f));
}

}  // namespace

void Painter::Start(Vector2 pixels) {
  // The canvas is 720 units high on every target, and its width follows the shape of the target.
  // At 1440 pixels in height, a pixel is 0.5 units.
  pixel = canvasHeight / pixels.y;
  size = pixels * pixel;
  vertices.clear();
  runs.clear();
  clips.clear();
}

uint32_t Painter::Premultiplied(Colour colour) {
  return Colour{colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a}.ToBytes();
}

void Painter::Fill(std::span<const Vector2> outline, Colour colour, float softness) {
  Fill(outline, colour, colour, softness);
}

void Painter::Fill(std::span<const Vector2> outline, Colour top, Colour bottom, float softness) {
  const size_t count = outline.size();
  if (count < 3) return;
  const auto lower = [](Vector2 a, Vector2 b) { return a.y < b.y; };
  const auto [low, high] = std::minmax_element(outline.begin(), outline.end(), lower);
  // Half of the soft edge lies on each side of the outline, and it is at least a pixel wide to
  // smooth the edge. The sign turns round for anticlockwise outlines, since Outwards expects
  // clockwise ones.
  const float border = std::max(softness, pixel) / (Clockwise(outline) ? 2 : -2);

  inside.clear();
  outside.clear();
  for (size_t i = 0; i < count; ++i) {
    const Vector2 corner = outline[i];
    const Vector2 out = Outwards(outline[(i + count - 1) % count], corner, outline[(i + 1) % count]) * border;
    const Colour colour = Lerp(bottom, top, InverseLerp(low->y, high->y, corner.y));
    inside.push_back({.position = corner - out, .colour = Premultiplied(colour)});
    outside.push_back({.position = corner + out, .colour = 0});
  }

  // A rectangle takes 2 * 3 vertices for its inside and 4 * 6 for its border, 30 in all.
  Extend(nullptr, (count - 2) * 3 + count * 6);
  // A fan from the first corner, so the outline has to be convex or at least wholly visible from
  // that corner.
  for (size_t i = 2; i < count; ++i) Triangle(inside[0], inside[i - 1], inside[i]);
  for (size_t i = 0; i < count; ++i) {
    const size_t next = (i + 1) % count;
    Triangle(inside[i], outside[i], outside[next]);
    Triangle(inside[i], outside[next], inside[next]);
  }
}

void Painter::Fill(const Rect& place, Colour top, Colour bottom) {
  const Vector2 corners[] = {place.Min(), {place.x, place.MaxY()}, place.Max(), {place.MaxX(), place.y}};
  Fill(corners, top, bottom);
}

void Painter::Line(Vector2 from, Vector2 to, float width, Colour colour) {
  const Vector2 way = Normalized(to - from);
  const Vector2 side = Vector2{-way.y, way.x} * (width / 2);
  const Vector2 corners[] = {from - side, from + side, to + side, to - side};
  Fill(corners, colour);
}

void Painter::Glow(Vector2 centre, Vector2 radius, Colour colour) {
  constexpr int rings = 8, sides = 32;
  const auto at = [&](int ring, int side) {
    const float r = static_cast<float>(ring) / rings,
                angle = 360.0f / sides * static_cast<float>(side) * degreesToRadians;
    // Fades from full light in the centre to none at the rim; halfway out about 0.22 is left.
    const float light = std::pow(1 - r, 2.2f) * colour.a;
    // With premultiplied blending, an alpha of 0 adds light and hides nothing behind it.
    return PaintVertex{.position = centre + Vector2{std::cos(angle) * radius.x, std::sin(angle) * radius.y} * r,
                       .colour = Colour{colour.r * light, colour.g * light, colour.b * light, 0}.ToBytes()};
  };
  // The innermost ring has one triangle a side and the other seven have two: 32 * 15 * 3 = 1440
  // vertices.
  Extend(nullptr, sides * (rings * 2 - 1) * 3);
  for (int side = 0; side < sides; ++side) {
    Triangle(at(0, 0), at(1, side), at(1, side + 1));
    for (int ring = 1; ring < rings; ++ring) {
      Triangle(at(ring, side), at(ring + 1, side), at(ring + 1, side + 1));
      Triangle(at(ring, side), at(ring + 1, side + 1), at(ring, side + 1));
    }
  }
}

void Painter::Draw(const Picture& picture, const Rect& place, Colour tint) {
  const uint32_t colour = Premultiplied(tint);
  const Rect& area = picture.area;
  const PaintVertex a{place.Min(), area.Min(), colour}, b{{place.x, place.MaxY()}, {area.x, area.MaxY()}, colour},
      c{place.Max(), area.Max(), colour}, d{{place.MaxX(), place.y}, {area.MaxX(), area.y}, colour};
  const PaintVertex corners[] = {a, b, c, a, c, d};
  Triangles(corners, picture.texture);
}

void Painter::Triangles(std::span<const PaintVertex> corners, const Texture* texture) {
  // This has to come before the vertices are added, because a new run starts at the current end of
  // the list.
  Extend(texture, corners.size());
  vertices.insert(vertices.end(), corners.begin(), corners.end());
}

void Painter::PushClip(const Rect& area) {
  // A nested clip can only narrow the one around it.
  clips.push_back(clips.empty() ? area : Common(clips.back(), area));
}

void Painter::PopClip() {
  // Each call needs a PushClip before it, as the list must not be empty here.
  clips.pop_back();
}

// Plain shapes go on in any run, whatever its texture; a run without one takes the first that comes.
void Painter::Extend(const Texture* texture, size_t count) {
  const std::optional<Rect> clip = clips.empty() ? std::nullopt : std::optional(clips.back());
  // A plain shape, a picture with texture A and another plain shape share one run under the same
  // clip; a picture with texture B then opens the next.
  const bool fits =
      !runs.empty() && runs.back().clip == clip && (!texture || !runs.back().texture || runs.back().texture == texture);
  if (!fits) runs.push_back({.clip = clip, .first = vertices.size()});
  if (texture) runs.back().texture = texture;
  runs.back().count += count;
}

void Painter::Triangle(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c) {
  vertices.push_back(a);
  vertices.push_back(b);
  vertices.push_back(c);
}

}  // namespace engine
