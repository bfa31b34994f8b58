#include "engine/render/drawing/Painter.h"

#include "engine/core/Maths.h"
#include "engine/render/device/Screen.h"

namespace engine {

namespace {

bool IsClockwise(std::span<const Vector2> outline) {
  float area = 0;
  for (size_t i = 0; i < outline.size(); ++i) {
    const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
    area += (b.x - a.x) * (b.y + a.y);
  }
  return area > 0;
}

// How far a corner of a clockwise outline has to move so that both sides next to it move outwards by 1.
//
// The sum of their normals points in the right direction. If there is an angle of 2a between the normals, the length of
// the sum is 2 cos a. The corner has to move by 1 / cos a, which is 2 / length. So the sum has to be multiplied by
// 2 / length squared.
Vector2 CornerOffset(Vector2 before, Vector2 corner, Vector2 after) {
  const auto normal = [](Vector2 side) { return Normalized(Vector2{-side.y, side.x}); };
  const Vector2 sum = normal(corner - before) + normal(after - corner);
  constexpr float shortestSquared = 0.5f;  // very sharp corners would stick out too far
  return sum * (2 / std::max(LengthSquared(sum), shortestSquared));
}

}  // namespace

void Painter::Start(Vector2 pixels) {
  unitsPerPixel = Screen::UnitsPerPixel(pixels);
  size = pixels * unitsPerPixel;
  vertices.clear();
  batches.clear();
  clips.clear();
  SetTransform(Matrix());
}

void Painter::SetTransform(const Matrix& transform, float newAlpha, float newBrightness) {
  toCanvas = transform;
  alpha = newAlpha;
  brightness = newBrightness;
  localUnitsPerPixel = unitsPerPixel / std::max(Length(transform.TransformDirection(right)), 1e-4f);
}

uint32_t Painter::Premultiplied(Colour colour) {
  return Colour{colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a}.ToBytes();
}

void Painter::Fill(std::span<const Vector2> outline, Colour colour, float softness) {
  Fill(outline, colour, colour, softness);
}

void Painter::Fill(std::span<const Vector2> outline, Colour top, Colour bottom, float softness) {
  if (outline.size() < 3) return;
  // The colour fades between two rings: from just outside the outline to just inside it.
  const float halfFade = std::max(softness, localUnitsPerPixel) / 2;
  BuildRing(0, outline, +halfFade, colours::clear, colours::clear);
  BuildRing(1, outline, -halfFade, top, bottom);

  const std::vector<PaintVertex>& inside = rings[1];
  ChooseBatch(nullptr);
  for (size_t i = 2; i < inside.size(); ++i) Triangle(inside[0], inside[i - 1], inside[i]);
  JoinRings(rings[0], rings[1]);
}

void Painter::Frame(std::span<const Vector2> outline, float width, Colour colour) {
  // A line thinner than a pixel is drawn paler instead.
  colour.a *= std::min(1.0f, width / localUnitsPerPixel);
  width = std::max(width, localUnitsPerPixel);

  // The edges of the border, as distances outwards from the outline. At both of them, the colour fades over one pixel.
  const float outerEdge = 0, innerEdge = -width;
  const float halfFade = localUnitsPerPixel / 2;
  BuildRing(0, outline, outerEdge + halfFade, colours::clear, colours::clear);
  BuildRing(1, outline, outerEdge - halfFade, colour, colour);
  BuildRing(2, outline, innerEdge + halfFade, colour, colour);
  BuildRing(3, outline, innerEdge - halfFade, colours::clear, colours::clear);
  ChooseBatch(nullptr);
  for (int i = 0; i < 3; ++i) JoinRings(rings[i], rings[i + 1]);
}

// A ring is the outline, moved outwards by this distance and coloured from its highest to its lowest point.
void Painter::BuildRing(int ring, std::span<const Vector2> outline, float outwards, Colour top, Colour bottom) {
  const size_t count = outline.size();
  const auto lower = [](Vector2 a, Vector2 b) { return a.y < b.y; };
  const auto [low, high] = std::minmax_element(outline.begin(), outline.end(), lower);
  const float distance = IsClockwise(outline) ? outwards : -outwards;  // otherwise, CornerOffset points inwards
  rings[ring].clear();
  for (size_t i = 0; i < count; ++i) {
    const Vector2 corner = outline[i];
    const Vector2 before = outline[(i + count - 1) % count], after = outline[(i + 1) % count];
    const Vector2 offset = CornerOffset(before, corner, after) * distance;
    const Colour colour = Lerp(bottom, top, InverseLerp(low->y, high->y, corner.y));
    rings[ring].push_back(Transformed({.position = corner + offset, .colour = Premultiplied(colour)}));
  }
}

void Painter::JoinRings(const std::vector<PaintVertex>& outer, const std::vector<PaintVertex>& inner) {
  for (size_t i = 0; i < inner.size(); ++i) {
    const size_t next = (i + 1) % inner.size();
    Triangle(inner[i], outer[i], outer[next]);
    Triangle(inner[i], outer[next], inner[next]);
  }
}

void Painter::Fill(const Rect& rect, Colour top, Colour bottom) {
  const Vector2 corners[] = {rect.Min(), {rect.x, rect.MaxY()}, rect.Max(), {rect.MaxX(), rect.y}};
  Fill(corners, top, bottom);
}

void Painter::Line(Vector2 from, Vector2 to, float width, Colour colour) {
  const Vector2 direction = Normalized(to - from);
  const Vector2 side = Vector2{-direction.y, direction.x} * (width / 2);
  const Vector2 corners[] = {from - side, from + side, to + side, to - side};
  Fill(corners, colour);
}

void Painter::Glow(Vector2 centre, Vector2 radius, Colour colour) {
  constexpr int ringCount = 8, sides = 32;
  const auto at = [&](int ring, int side) {
    const float r = static_cast<float>(ring) / ringCount;
    const float angle = 360.0f / sides * static_cast<float>(side) * degreesToRadians;
    const float light = std::pow(1 - r, 2.2f) * colour.a;
    return Transformed({.position = centre + Vector2{std::cos(angle) * radius.x, std::sin(angle) * radius.y} * r,
                        .colour = Colour{colour.r * light, colour.g * light, colour.b * light, 0}.ToBytes()});
  };
  ChooseBatch(nullptr);
  for (int side = 0; side < sides; ++side) {
    Triangle(at(0, 0), at(1, side), at(1, side + 1));
    for (int ring = 1; ring < ringCount; ++ring) {
      Triangle(at(ring, side), at(ring + 1, side), at(ring + 1, side + 1));
      Triangle(at(ring, side), at(ring + 1, side + 1), at(ring, side + 1));
    }
  }
}

void Painter::Draw(const TextureRegion& region, const Rect& rect, Colour tint) {
  const uint32_t colour = Premultiplied(tint);
  const Rect& area = region.area;
  const PaintVertex a{rect.Min(), area.Min(), colour}, b{{rect.x, rect.MaxY()}, {area.x, area.MaxY()}, colour},
      c{rect.Max(), area.Max(), colour}, d{{rect.MaxX(), rect.y}, {area.MaxX(), area.y}, colour};
  const PaintVertex corners[] = {a, b, c, a, c, d};
  Triangles(corners, region.texture);
}

void Painter::Triangles(std::span<const PaintVertex> corners, const Texture* texture) {
  ChooseBatch(texture);
  for (const PaintVertex& corner : corners) vertices.push_back(Transformed(corner));
  batches.back().count += corners.size();
}

void Painter::PushClip(const Rect& area) {
  clips.push_back(clips.empty() ? area : clips.back().Intersection(area));
}

void Painter::PopClip() {
  clips.pop_back();
}

// Continues the last batch if possible.
void Painter::ChooseBatch(const Texture* texture) {
  const std::optional<Rect> clip = clips.empty() ? std::nullopt : std::optional(clips.back());
  const auto canContinue = [&](const Batch& last) { return last.texture == texture && last.clip == clip; };
  if (batches.empty() || !canContinue(batches.back()))
    batches.push_back({.texture = texture, .clip = clip, .first = vertices.size()});
}

PaintVertex Painter::Transformed(PaintVertex vertex) const {
  // Written out for speed: this runs for every vertex painted, and z is always 0.
  const auto& m = toCanvas.m;
  const Vector2 p = vertex.position;
  vertex.position = {m[0] * p.x + m[4] * p.y + m[12], m[1] * p.x + m[5] * p.y + m[13]};
  if (alpha != 1 || brightness != 1) vertex.colour = Dimmed(vertex.colour);
  return vertex;
}

// Applies the current opacity and brightness to a premultiplied colour.
uint32_t Painter::Dimmed(uint32_t colour) const {
  const auto channel = [colour](int index) { return static_cast<float>(colour >> (8 * index) & 0xFF); };
  const float oldAlpha = channel(3), newAlpha = oldAlpha * alpha;
  // In a premultiplied colour, no channel is larger than alpha. The exception is light that is only added to what is
  // behind it: its alpha is 0.
  const float limit = oldAlpha == 0 ? 255 : newAlpha;
  uint32_t dimmed = static_cast<uint32_t>(newAlpha) << 24;
  for (int i = 0; i < 3; ++i) {
    dimmed |= static_cast<uint32_t>(std::min(channel(i) * alpha * brightness, limit)) << (8 * i);
  }
  return dimmed;
}

void Painter::Triangle(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c) {
  vertices.push_back(a);
  vertices.push_back(b);
  vertices.push_back(c);
  batches.back().count += 3;
}

}  // namespace engine
