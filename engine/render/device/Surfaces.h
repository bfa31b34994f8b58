#pragma once
#include <vector>

#include "engine/render/device/RenderTarget.h"

namespace engine {

// A texture that can be rendered to.
struct Surface {
  int width = 0, height = 0;
  GpuHandle texture{GpuHandle::Kind::Texture}, framebuffer{GpuHandle::Kind::Framebuffer};

  enum class Content {
    Light,   // for HDR: 16-bit floats
    Picture  // colours as on the screen: 8 bits
  };
  void Make(int newWidth, int newHeight, Content content = Content::Light);
  void Bind() const;  // draws into it from now on
};

// The OpenGL objects of a render target. The interface is drawn into its output directly. The world takes three steps:
//
// 1. It is drawn into `samples`, which have up to four samples for each pixel, to get smooth edges.
// 2. Resolve averages them, and puts the result into `world`.
// 3. The PostProcessor makes the final image of that and draws it into the output.
//
// Without multisampling, the world is drawn into `world` directly. Without HDR, that is already the final image, except
// for bloom and vignette. They are blended over it from `overlay`.
struct RenderTarget::Surfaces {
  Surfaces(int width, int height, const RenderQuality& quality, Kind kind)
      : quality(quality),
        kind(kind),
        output(width, height),
        bloom(static_cast<size_t>(quality.bloomLevels)),
        blurred(bloom.size()) {}
  void Bind();       // draws into the output from now on
  void BindWorld();  // draws into the samples from now on, or into `world`
  void Resolve() const;

  const RenderQuality quality;
  const Kind kind;
  Texture output;  // empty if the target is the window
  GpuHandle outputFramebuffer{GpuHandle::Kind::Framebuffer};

  // Only the world needs these, so they don't exist before a world is drawn for the first time.
  struct Samples {  // empty without multisampling
    GpuHandle colour{GpuHandle::Kind::Renderbuffer}, framebuffer{GpuHandle::Kind::Framebuffer};
  };
  Samples samples;
  GpuHandle depth{GpuHandle::Kind::Renderbuffer};  // of the samples, or of `world`
  Surface world;
  Surface overlay;                      // empty with HDR
  std::vector<Surface> bloom, blurred;  // for the PostProcessor; the largest first

 private:
  void MakeWorld();
};

}  // namespace engine
