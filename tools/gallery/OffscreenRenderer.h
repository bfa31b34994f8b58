#pragma once
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"

namespace gallery {

// Renders pictures without showing them.
class OffscreenRenderer {
 public:
  // If `isTransparent`, pictures have a transparent background.
  OffscreenRenderer(int width, int height, bool isTransparent);

  void Draw(engine::DrawList& world);  // replaces what was drawn before
  engine::Image Read() const;
  engine::Renderer::Cost Spent() const { return renderer.TotalCost(); }

 private:
  const engine::Window window{"Gallery", {64, 64}};
  engine::Renderer renderer;
  engine::RenderTarget target;
  const bool isTransparent;
};

}  // namespace gallery
