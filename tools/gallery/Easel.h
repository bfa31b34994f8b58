#pragma once
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"

namespace gallery {

// Renders pictures without showing them.
class Easel {
 public:
  // If `isOpen`, the background is transparent.
  Easel(int width, int height, bool isOpen);

  void Clear(engine::Colour ground);
  void Draw(engine::DrawList& world);  // replaces what was drawn before
  void Draw(const engine::Painter& interface);
  engine::Image Read() const;
  engine::Renderer::Cost Spent() const { return renderer.Spent(); }

 private:
  const engine::Window window{"Gallery", {64, 64}};
  engine::Renderer renderer;
  engine::Target target;
  const bool isOpen;
};

}  // namespace gallery
