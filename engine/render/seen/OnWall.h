#pragma once
#include "engine/render/seen/StoneView.h"
#include "engine/scene/Component.h"

namespace engine {

// Makes an object that hangs on a wall of a room, or leans against it, sink together with that wall.
class OnWall : public Component {
 public:
  float drop = 0;  // how far it sinks; a torch stays above the sill that remains of the wall

  static void Describe(Description<OnWall>& d);
  float Sunk(const DrawList& list);  // how far it has sunk in this frame, in units

 private:
  std::optional<Ref<StoneView>> stone;  // looked up when first drawn
  std::vector<size_t> walls;
};

}  // namespace engine
