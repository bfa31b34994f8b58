#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Matrix.h"
#include "engine/render/device/Texture.h"

namespace engine {

// A vertex of a painted shape. The colour is premultiplied: with an alpha of 0, it only adds light to what is behind
// it.
struct PaintVertex {
  Vector2 position;
  Vector2 texel;  // unused without a texture
  uint32_t colour = 0xFFFFFFFF;
  bool operator==(const PaintVertex&) const = default;
};

// Collects the shapes of the interface, which is drawn over the world. Later shapes cover earlier ones. Lengths are in
// canvas units: the canvas is at least 1280 wide and 720 high, and y points up. Painting needs no window; the renderer
// draws the result.
class Painter {
 public:
  // Removes everything and prepares for an image of this many pixels.
  void Start(Vector2 pixels);
  Vector2 Size() const { return size; }                  // of the canvas
  float UnitsPerPixel() const { return unitsPerPixel; }  // the size of a pixel, in canvas units

  // Sets the transform, opacity and brightness of everything painted from here on, such as a rotated or growing
  // element. Clips stay in canvas coordinates.
  void SetTransform(const Matrix& transform, float alpha = 1, float brightness = 1);
  // The size of a pixel in the space of the current transform, and the origin of that space on the canvas.
  float LocalUnitsPerPixel() const { return localUnitsPerPixel; }
  Vector2 Origin() const { return {toCanvas.Position().x, toCanvas.Position().y}; }

  // Fills a convex outline, in either winding order, with a gradient from its highest to its lowest point. Its edges
  // are antialiased over one pixel. More softness makes a shadow or a halo, half inside the outline and half outside.
  void Fill(std::span<const Vector2> outline, Colour colour, float softness = 0);
  void Fill(std::span<const Vector2> outline, Colour top, Colour bottom, float softness = 0);
  void Fill(const Rect& rect, Colour colour) { Fill(rect, colour, colour); }
  void Fill(const Rect& rect, Colour top, Colour bottom);
  void Line(Vector2 from, Vector2 to, float width, Colour colour);
  // Draws a border along the inside of a convex outline.
  void Frame(std::span<const Vector2> outline, float width, Colour colour);
  // A light that is strongest in the middle and brightens what is behind it.
  void Glow(Vector2 centre, Vector2 radius, Colour colour);
  // The tint multiplies both colour and alpha of the image.
  void Draw(const TextureRegion& region, const Rect& rect, Colour tint = colours::white);

  // Any triangles, three vertices each, in either winding order.
  void Triangles(std::span<const PaintVertex> corners, const Texture* texture = nullptr);

  // Hides everything outside the area until PopClip is called. Clips nest.
  void PushClip(const Rect& area);
  void PopClip();

  // Consecutive triangles that are drawn in one call.
  struct Batch {
    const Texture* texture = nullptr;  // null if the shapes are plain
    std::optional<Rect> clip;
    size_t first = 0, count = 0;
    bool operator==(const Batch&) const = default;
  };
  const std::vector<Batch>& Batches() const { return batches; }
  const std::vector<PaintVertex>& Vertices() const { return vertices; }
  bool ShowsSame(const Painter& other) const { return batches == other.batches && vertices == other.vertices; }

  // Multiplies a colour by its alpha and packs it.
  static uint32_t Premultiplied(Colour colour);

 private:
  void ChooseBatch(const Texture* texture);  // for the triangles that follow; null if they have no texture
  PaintVertex Transformed(PaintVertex vertex) const;
  uint32_t Dimmed(uint32_t colour) const;
  void BuildRing(int ring, std::span<const Vector2> outline, float outwards, Colour top, Colour bottom);
  void JoinRings(const std::vector<PaintVertex>& outer, const std::vector<PaintVertex>& inner);
  void Triangle(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c);

  Vector2 size{1280, 720};
  float unitsPerPixel = 1, localUnitsPerPixel = 1;
  Matrix toCanvas;
  float alpha = 1, brightness = 1;
  std::vector<PaintVertex> vertices;
  std::vector<Batch> batches;
  std::vector<Rect> clips;
  std::vector<PaintVertex> rings[4];  // of the current shape, from the outside in
};

}  // namespace engine
