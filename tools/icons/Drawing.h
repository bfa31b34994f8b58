#pragma once
#include "engine/core/Colour.h"
#include "engine/render/device/Image.h"
#include "engine/render/shapes/Mesh.h"

namespace icons {

// Renders a mesh in the style of the other icons: flat facets, lit from the upper left, with a thin dark outline. The
// mesh is seen along z and scaled to fill the icon. It is drawn on the CPU, so it looks the same on every machine.
class Drawing {
 public:
  explicit Drawing(const engine::Mesh& mesh);
  engine::Image Sized(int pixels) const;  // a square of this width

 private:
  static constexpr int size = 512;  // of the original, before it is scaled down
  static constexpr float background = 1e9f;

  struct Sample {
    engine::Colour colour = engine::colours::clear;
    float depth = background;
  };

  Sample& At(int x, int y) { return samples[static_cast<size_t>(y * size + x)]; }
  const Sample& At(int x, int y) const { return samples[static_cast<size_t>(y * size + x)]; }
  bool IsDrawn(int x, int y) const { return At(x, y).depth < background; }

  void Fill(const engine::Vertex* corners);
  void AddEdge();
  void DarkenAround(int x, int y);

  std::vector<Sample> samples;
};

}  // namespace icons
