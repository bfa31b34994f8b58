#pragma once
#include <memory>

#include "engine/render/device/RenderQuality.h"
#include "engine/render/device/Texture.h"

namespace engine {

// An image that the renderer draws into: what the window shows, or a picture for a file or a part of the interface.
class RenderTarget {
 public:
  RenderTarget(int width, int height, const RenderQuality& quality = {});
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
