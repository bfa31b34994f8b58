#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Matrix.h"
#include "engine/render/device/Texture.h"

namespace engine {

// A corner of what is painted. The colour is premultiplied; without a texture, `texel` stays as it is.
struct PaintVertex {
  Vector2 position;
  Vector2 texel{-1, -1};
  uint32_t colour = 0xFFFFFFFF;
  bool operator==(const PaintVertex&) const = default;
};

// Gathers what the interface shows over the world: later things lie above earlier ones. Lengths are canvas units:
// the canvas is at least 1280 wide and 720 high, y grows upwards. It needs no window; the renderer shows what was
// gathered.
class Painter {
 public:
  // Empties it for a picture of that many pixels.
  void Start(Vector2 pixels);
  Vector2 Size() const { return size; }  // of the canvas
  float Pixel() const { return pixel; }  // the size of one pixel

  // What is painted from now on lies in a space of its own, and its colours are multiplied: a turned or growing
  // element. Clips stay those of the canvas.
  void Enter(const Matrix& toCanvas, float alpha = 1, float light = 1);
  float PixelHere() const { return pixelHere; }  // the size of one pixel in that space
  Vector2 Origin() const { return {toCanvas.Position().x, toCanvas.Position().y}; }  // of that space, on the canvas

  // A convex outline, either way round, its colour running from the highest point to the lowest. Its edges are smooth
  // over one pixel; more softness makes a shadow or a halo, half inside the outline and half outside.
  void Fill(std::span<const Vector2> outline, Colour colour, float softness = 0);
  void Fill(std::span<const Vector2> outline, Colour top, Colour bottom, float softness = 0);
  void Fill(const Rect& place, Colour colour) { Fill(place, colour, colour); }
  void Fill(const Rect& place, Colour top, Colour bottom);
  void Line(Vector2 from, Vector2 to, float width, Colour colour);
  // A line along the inside of a convex outline, like a frame.
  void Frame(std::span<const Vector2> outline, float width, Colour top, Colour bottom);
  // A light that is strongest in the middle; it brightens what is behind.
  void Glow(Vector2 centre, Vector2 radius, Colour colour);
  // Alpha and colour of the tint multiply the picture.
  void Draw(const Picture& picture, const Rect& place, Colour tint = colours::white);

  // Any triangles, three corners each, either way round.
  void Triangles(std::span<const PaintVertex> corners, const Texture* texture = nullptr);

  // Nothing shows outside the area until the clip is taken back; clips nest.
  void PushClip(const Rect& area);
  void PopClip();

  // What the renderer draws in one go.
  struct Run {
    const Texture* texture = nullptr;
    std::optional<Rect> clip;
    size_t first = 0, count = 0;
    bool operator==(const Run&) const = default;
  };
  const std::vector<Run>& Runs() const { return runs; }
  const std::vector<PaintVertex>& Vertices() const { return vertices; }
  bool ShowsSame(const Painter& other) const { return runs == other.runs && vertices == other.vertices; }

  // Packs a colour whose alpha has not been multiplied in yet.
  static uint32_t Premultiplied(Colour colour);

 private:
  void Extend(const Texture* texture, size_t count);
  PaintVertex Placed(PaintVertex vertex) const;
  uint32_t Dimmed(uint32_t colour) const;
  void Ring(int ring, std::span<const Vector2> outline, float outwards, Colour top, Colour bottom);
  void Join(const std::vector<PaintVertex>& outer, const std::vector<PaintVertex>& inner);
  void Triangle(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c);

  Vector2 size{1280, 720};
  float pixel = 1, pixelHere = 1;
  Matrix toCanvas;
  float alpha = 1, light = 1;
  std::vector<PaintVertex> vertices;
  std::vector<Run> runs;
  std::vector<Rect> clips;
  std::vector<PaintVertex> rings[4];  // borders of the shape in work, from the outside in
};

}  // namespace engine
