#pragma once
#include <memory>

#include "engine/render/device/Target.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/Painter.h"

namespace engine {

// Draws the world and the interface. It needs a window's context, and forgets nothing between two pictures that it
// would have to allocate again.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  void Draw(const DrawList& list, Target& target);    // the world, over all that was there
  void Draw(const Painter& painter, Target& target);  // the interface, on top
  void Clear(Target& target, Colour colour);
  void Show(const Target& target, int width, int height);  // copies it to the window

  // What drawing has cost since the count was last reset, shadows included.
  struct Cost {
    int calls = 0;
    size_t triangles = 0;
  };
  Cost Spent() const;
  void ResetCost();

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};

}  // namespace engine
