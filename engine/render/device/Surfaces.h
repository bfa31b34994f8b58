#pragma once
#include <array>

#include "engine/render/device/Target.h"

namespace engine {

// A texture one can draw into.
struct Surface {
  int width = 0, height = 0;
  GpuHandle texture{GpuHandle::Kind::Texture}, target{GpuHandle::Kind::Framebuffer};

  void Make(int newWidth, int newHeight);  // of light: 16 bits a channel
  void DrawInto() const;
};

// What a target needs on the graphics card. The surfaces for the world are made when it first shows one.
struct Target::Surfaces {
  static constexpr int bloomLevels = 5;

  Texture shown;
  const float worldSize;  // the world's share of it, from side to side
  GpuHandle target{GpuHandle::Kind::Framebuffer};

  GpuHandle colour{GpuHandle::Kind::Renderbuffer}, depth{GpuHandle::Kind::Renderbuffer};
  GpuHandle samples{GpuHandle::Kind::Framebuffer};  // the world is drawn here, with 4 samples a pixel
  Surface light;                                    // and comes here, smoothed
  std::array<Surface, bloomLevels> bloom, blurred;  // each half the size of the one before

  Surfaces(int width, int height, float worldSize) : shown(width, height), worldSize(worldSize) {}
  void DrawInto();
  void DrawWorldInto();
  void Smooth() const;
};

}  // namespace engine
