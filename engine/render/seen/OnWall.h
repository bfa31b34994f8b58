#pragma once
#include "engine/render/seen/StoneView.h"
#include "engine/scene/Component.h"

namespace engine {

// What hangs on a wall of a room, or leans there, sinks with it.
class OnWall : public Component {
 public:
  float drop = 0;  // how deep; a torch stays above the sill

  static void Describe(Description<OnWall>& d);
  float Sunk(const DrawList& list);  // in this picture, in units

 private:
  std::optional<Ref<StoneView>> stone;  // looked for when it is drawn first
  std::vector<size_t> walls;
};

}  // namespace engine
