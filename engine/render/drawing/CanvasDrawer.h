#pragma once
#include "engine/render/device/Shader.h"
#include "engine/render/drawing/Painter.h"

namespace engine {

// Draws what a painter has gathered into the target that is bound.
class CanvasDrawer {
 public:
  CanvasDrawer();
  void Draw(const Painter& painter);

  int calls = 0;

 private:
  Shader shader;
  int canvasSize;
  GpuHandle buffer{GpuHandle::Kind::Buffer}, layout{GpuHandle::Kind::VertexArray};
};

}  // namespace engine
