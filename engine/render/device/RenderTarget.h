#pragma once
#include <memory>

#include "engine/render/device/RenderQuality.h"
#include "engine/render/device/Texture.h"

namespace engine {

// What the renderer draws into: the window, or an image for a file or a part of the interface.
class RenderTarget {
 public:
  enum class Kind { Image, Window };
  RenderTarget(int width, int height, const RenderQuality& quality = {}, Kind kind = Kind::Image);
  ~RenderTarget();

  int Width() const;
  int Height() const;
  TextureRegion Output() const;  // for painting an image somewhere else
  Image Read() const;            // waits until drawing has finished; a window has to be read before it is presented

  struct Surfaces;  // its textures and framebuffers; only the renderer uses them

 private:
  friend class Renderer;
  std::unique_ptr<Surfaces> surfaces;
};

}  // namespace engine
