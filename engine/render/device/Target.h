#pragma once
#include <memory>

#include "engine/render/device/Texture.h"

namespace engine {

// A picture that the renderer draws into: the screen's, or one to keep.
class Target {
 public:
  // A world drawn at less than the picture's size is stretched over it.
  Target(int width, int height, float worldSize = 1);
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
