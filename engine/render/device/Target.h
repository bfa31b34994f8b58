#pragma once
#include <memory>

#include "engine/render/device/Texture.h"

namespace engine {

// A picture that the renderer draws into: the screen's, or one to keep.
class Target {
 public:
  Target(int width, int height);
  ~Target();

  int Width() const;
  int Height() const;
  Picture Shown() const;  // to paint it somewhere else
  Image Read() const;     // waits until it is drawn

  struct Surfaces;  // the renderer's

 private:
  friend class Renderer;
  std::unique_ptr<Surfaces> surfaces;
};

}  // namespace engine
