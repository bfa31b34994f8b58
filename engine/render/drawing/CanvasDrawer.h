#pragma once
#include "engine/render/device/Shader.h"
#include "engine/render/drawing/Painter.h"

namespace engine {

// Draws the shapes collected by a painter into the bound render target.
class CanvasDrawer {
 public:
  CanvasDrawer();
  void Draw(const Painter& painter);

  int calls = 0;  // draw calls; the renderer resets it

 private:
  Shader plainShader, texturedShader;  // for shapes without and with a texture
  int plainCanvas, texturedCanvas;     // uniform locations
  GpuHandle buffer{GpuHandle::Kind::Buffer}, layout{GpuHandle::Kind::VertexArray};
};

}  // namespace engine
