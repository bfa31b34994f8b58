#pragma once
#include <memory>

#include "engine/render/device/RenderTarget.h"
#include "engine/render/drawing/DrawList.h"
#include "engine/render/drawing/Painter.h"

namespace engine {

// Draws the world and the interface. Needs a window with an OpenGL context. Keeps its buffers between frames to avoid
// allocating them again.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  void Draw(const DrawList& list, RenderTarget& target);       // the world, in the quality of the target; overwrites it
  void DrawAgain(const DrawList& list, RenderTarget& target);  // the same world as before
  void Draw(const Painter& painter, RenderTarget& target);     // the interface, on top of what is there
  void Clear(RenderTarget& target, Colour colour);

  // The cost of all drawing since the last reset, including shadows.
  struct Cost {
    int calls = 0;
    size_t triangles = 0;
  };
  Cost TotalCost() const;
  void ResetCost();

 private:
  struct Parts;
  struct World;
  World& WorldIn(const RenderQuality& quality);

  std::unique_ptr<Parts> parts;
};

}  // namespace engine
