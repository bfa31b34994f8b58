#pragma once
#include "engine/render/components/RoomModelView.h"
#include "engine/scene/Component.h"

namespace engine {

// Makes an object that hangs on a wall of a room, or leans against it, sink together with that wall.
class SinkWithWall : public Component {
 public:
  float drop = 0;  // how far it sinks; a torch stays above the sill that remains of the wall

  static void Describe(Description<SinkWithWall>& d);
  float SinkDepth(const DrawList& list);  // how far it has sunk in this frame, in units

 private:
  std::optional<Ref<RoomModelView>> roomModel;  // looked up when first drawn
  std::vector<size_t> walls;
};

}  // namespace engine
