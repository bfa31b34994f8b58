#pragma once
#include <array>

#include "engine/render/device/Target.h"

namespace engine {

// A texture that can be rendered to.
struct Surface {
  int width = 0, height = 0;
  GpuHandle texture{GpuHandle::Kind::Texture}, target{GpuHandle::Kind::Framebuffer};

  void Make(int newWidth, int newHeight);  // HDR, with 16-bit float channels
  void DrawInto() const;
};

// The OpenGL objects of a render target. Those that only the world needs are created when a world is first drawn.
struct Target::Surfaces {
  static constexpr int bloomLevels = 5;

  Texture shown;
  const float worldSize;  // render scale of the world, relative to the target's width and height
  GpuHandle target{GpuHandle::Kind::Framebuffer};

  GpuHandle colour{GpuHandle::Kind::Renderbuffer}, depth{GpuHandle::Kind::Renderbuffer};
  GpuHandle samples{GpuHandle::Kind::Framebuffer};  // the world is drawn into this, with 4 samples per pixel
  Surface light;                                    // and resolved into this
  std::array<Surface, bloomLevels> bloom, blurred;  // each half the size of the previous one

  Surfaces(int width, int height, float worldSize) : shown(width, height), worldSize(worldSize) {}
  void DrawInto();
  void DrawWorldInto();
  void Smooth() const;
};

}  // namespace engine
