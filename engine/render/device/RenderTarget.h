#pragma once
#include <memory>

#include "engine/render/device/Texture.h"

namespace engine {

// An image that the renderer draws into: what the window shows, or a picture for a file or a part of the interface.
class RenderTarget {
 public:
  // `worldScale` is the render scale of the world: below 1, it is drawn at a lower resolution and stretched to fit.
  RenderTarget(int width, int height, float worldScale = 1);
  ~RenderTarget();

  int Width() const;
  int Height() const;
  TextureRegion Output() const;  // for painting it somewhere else
  Image Read() const;            // waits until drawing has finished

  struct Surfaces;  // its textures and framebuffers; only the renderer uses them

 private:
  friend class Renderer;
  std::unique_ptr<Surfaces> surfaces;
};

}  // namespace engine
