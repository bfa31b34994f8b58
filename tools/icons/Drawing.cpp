/*
 * A small software rasteriser: the constructor fits the mesh into a square, fills its triangles
 * with a depth test and then adds the outline. The outline has to come last, because it finds the
 * silhouette from the depths that filling leaves in the shared samples. Sized only averages those
 * samples, so one drawing can yield icons of several sizes.
 */
#include "tools/icons/Drawing.h"

#include <algorithm>
#include <cmath>

namespace icons {

using engine::Colour;
using engine::Vector3;

namespace {

constexpr int border = 8;  // room for the outline
constexpr Colour edge{0.05f, 0.06f, 0.1f, 1};

// Red is in the lowest byte: 0xFF8040 has red 0x40, green 0x80 and blue 0xFF. The highest byte is
// ignored and the result is opaque.
Colour FromBytes(uint32_t bytes) {
  const auto channel = [&](int shift) { return static_cast<float>(bytes >> shift & 0xFF) / 255; };
  return {channel(0), channel(8), channel(16), 1};
}

// Shadows are slightly blue, and dark colours are brightened: otherwise they would disappear in a dark cell.
Colour Lit(const engine::Vertex& corner, Vector3 facing) {
  const Vector3 towardsLight = Normalized(Vector3{-0.6f, 0.75f, -0.55f});
  const float slope = std::max(0.0f, Dot(facing, towardsLight));
  // Without glow, light runs from 0.62 on facets turned away to 1.22 on those that face the light.
  // Full glow moves it 70% of the way to 1.12.
  const float light = engine::Lerp(0.62f + 0.6f * slope, 1.12f, corner.glow * 0.7f);
  const float shade = std::max(0.0f, 1 - light);
  const Colour tint{light - 0.1f * shade, light, light + 0.25f * shade, 1};
  const Colour colour = FromBytes(corner.colour) * tint;
  constexpr float darkest = 0.05f, gamma = 0.65f;
  // Raises the strongest channel to the power of 0.65, for example 0.25 to about 0.41. All
  // channels get the same factor, which keeps the hue. The lower bound limits that factor to about
  // 2.85 and keeps black from dividing by zero.
  const float strength = std::max({colour.r, colour.g, colour.b, darkest}), brightness = std::pow(strength, gamma - 1);
  return colour * Colour{brightness, brightness, brightness, 1};
}

// Centres the mesh in a square and scales it to fit.
engine::Mesh Fitted(engine::Mesh mesh, float size) {
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (const engine::Vertex& v : mesh.vertices) {
    // Depth stays out of the bounds, so z is scaled below but not shifted.
    low = {std::min(low.x, v.position.x), std::min(low.y, v.position.y), 0};
    high = {std::max(high.x, v.position.x), std::max(high.y, v.position.y), 0};
  }
  const Vector3 middle = (low + high) * 0.5f, extent = high - low;
  // The larger extent decides for both axes, which keeps the proportions. It fills 512 - 2 * 8 =
  // 496 samples.
  const float scale = (size - 2 * border) / std::max(extent.x, extent.y);
  const Vector3 centre{size / 2, size / 2, 0};
  for (engine::Vertex& v : mesh.vertices) v.position = (v.position - middle) * scale + centre;
  return mesh;
}

}  // namespace

Drawing::Drawing(const engine::Mesh& mesh) : samples(size * size) {
  const engine::Mesh fitted = Fitted(mesh, size);
  // The vertices are a plain list of triangles, three in a row for each.
  for (size_t i = 0; i < fitted.vertices.size(); i += 3) Fill(&fitted.vertices[i]);
  AddEdge();
}

void Drawing::Fill(const engine::Vertex* corners) {
  const Vector3 a = corners[0].position, ab = corners[1].position - a, ac = corners[2].position - a;
  // Twice the signed area, and also the z of the normal used below: visible facets have a normal
  // with negative z.
  const float area = ab.x * ac.y - ab.y * ac.x;
  if (area >= 0) return;  // seen from behind or edge-on
  const Colour colour = Lit(corners[0], Normalized(Cross(ab, ac)));

  const auto from = [](float x, float y, float z) { return std::max(0, static_cast<int>(std::min({x, y, z}))); };
  const auto to = [](float x, float y, float z) { return std::min(size - 1, static_cast<int>(std::max({x, y, z}))); };
  const Vector3 b = a + ab, c = a + ac;
  for (int y = from(a.y, b.y, c.y); y <= to(a.y, b.y, c.y); ++y) {
    for (int x = from(a.x, b.x, c.x); x <= to(a.x, b.x, c.x); ++x) {
      const float px = static_cast<float>(x) + 0.5f - a.x, py = static_cast<float>(y) + 0.5f - a.y;
      // Weights of ab and ac at the middle of the sample. With ab = (0, 10), ac = (10, 0) and the
      // point (2, 3), area is -100, u is 0.3 and v is 0.2. Outside the triangle one of them is
      // negative or their sum exceeds 1.
      const float u = (px * ac.y - py * ac.x) / area, v = (ab.x * py - ab.y * px) / area;
      if (u < 0 || v < 0 || u + v > 1) continue;
      const float depth = a.z + u * ab.z + v * ac.z;
      // Smaller depths are nearer. At equal depth, the triangle that was filled first stays.
      if (depth < At(x, y).depth) At(x, y) = {colour, depth};
    }
  }
}

void Drawing::AddEdge() {
  // Fitted keeps the mesh within this margin, and it leaves room for the neighbours and for the
  // reach of DarkenAround.
  for (int y = border; y < size - border; ++y) {
    for (int x = border; x < size - border; ++x) {
      const bool isOutline =
          IsDrawn(x, y) && !(IsDrawn(x - 1, y) && IsDrawn(x + 1, y) && IsDrawn(x, y - 1) && IsDrawn(x, y + 1));
      if (isOutline) DarkenAround(x, y);
    }
  }
}

void Drawing::DarkenAround(int x, int y) {
  constexpr int reach = 6;
  static_assert(reach <= border);
  for (int i = -reach; i <= reach; ++i) {
    for (int j = -reach; j <= reach; ++j) {
      // The depth remains that of the background. If it changed, IsDrawn would take the outline
      // for a part of the mesh, and the outline would grow as the scan goes on.
      if (i * i + j * j <= reach * reach && !IsDrawn(x + i, y + j)) At(x + i, y + j).colour = edge;
    }
  }
}

engine::Image Drawing::Sized(int pixels) const {
  engine::Image image(pixels, pixels);
  // Blocks cover the whole picture if pixels divides 512: 128 gives blocks of 4 x 4 samples.
  const int step = size / pixels;
  for (int y = 0; y < pixels; ++y) {
    for (int x = 0; x < pixels; ++x) {
      Colour sum = engine::colours::clear;
      for (int i = 0; i < step * step; ++i) {
        sum = sum + At(x * step + i % step, y * step + i / step).colour;
      }
      // Colour is divided by the summed alpha and alpha by the number of samples. If 4 of 16
      // samples are drawn, alpha is 0.25 and the colour is the average of those 4. The minimum
      // avoids a division by zero in empty blocks.
      const float drawn = std::max(sum.a, 1e-6f);  // PNG files don't use premultiplied alpha
      image.At(x, y) = Colour{sum.r / drawn, sum.g / drawn, sum.b / drawn, sum.a / (step * step)}.ToBytes();
    }
  }
  return image;
}

}  // namespace icons
