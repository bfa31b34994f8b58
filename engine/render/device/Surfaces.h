#pragma once
#include <array>

#include "engine/render/device/RenderTarget.h"

namespace engine {

// A texture that can be rendered to.
struct Surface {
  int width = 0, height = 0;
  GpuHandle texture{GpuHandle::Kind::Texture}, framebuffer{GpuHandle::Kind::Framebuffer};

  void Make(int newWidth, int newHeight);  // HDR, with 16-bit float channels
  void Bind() const;
};

// The OpenGL objects of a render target. Those that only the world needs are created when a world is first drawn.
struct RenderTarget::Surfaces {
  static constexpr int bloomLevels = 5;

  Texture output;
  const float worldScale;  // render scale of the world, relative to the target's width and height
  GpuHandle framebuffer{GpuHandle::Kind::Framebuffer};  // of the output

  // The world is drawn with 4 samples per pixel, then resolved into `world`.
  GpuHandle colourSamples{GpuHandle::Kind::Renderbuffer}, depthSamples{GpuHandle::Kind::Renderbuffer};
  GpuHandle sampleFramebuffer{GpuHandle::Kind::Framebuffer};
  Surface world;
  std::array<Surface, bloomLevels> bloom, blurred;  // each level is half the size of the previous one

  Surfaces(int width, int height, float worldScale) : output(width, height), worldScale(worldScale) {}
  void Bind();
  void BindWorld();
  void Resolve() const;
};

}  // namespace engine
