#pragma once
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"

namespace gallery {

// Where pictures are drawn that nobody watches.
class Easel {
 public:
  // An open picture can be seen through where nothing was drawn.
  Easel(int width, int height, bool isOpen);

  void Clear(engine::Colour ground);
  void Draw(engine::DrawList& world);  // over all that was there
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
