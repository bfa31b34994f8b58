#pragma once
#include <memory>

#include "engine/render/device/Texture.h"

namespace engine {

// A render target, for the screen or for an offscreen image.
class RenderTarget {
 public:
  // `worldScale` is the render scale of the world: below 1, it is drawn at a lower resolution and stretched to fit.
  RenderTarget(int width, int height, float worldScale = 1);
  ~RenderTarget();

  int Width() const;
  int Height() const;
  TextureRegion Output() const;  // for painting it somewhere else
  Image Read() const;            // waits until drawing has finished

  struct Surfaces;  // for the renderer only

 private:
  friend class Renderer;
  std::unique_ptr<Surfaces> surfaces;
};

}  // namespace engine
