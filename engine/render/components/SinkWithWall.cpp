#include "engine/render/components/SinkWithWall.h"

#include <algorithm>

#include "engine/scene/Description.h"

namespace engine {

void SinkWithWall::Describe(Description<SinkWithWall>& d) {
  FIELDS(drop);
}

float SinkWithWall::SinkDepth(const DrawList& list) {
  constexpr float intoWall = 0.5f;
  if (!roomModel) {
    roomModel = Owner().GetInAncestors<RoomModelView>();
    if (const RoomModelView* room = roomModel->Get())
      walls = room->WallsAt(Owner().Position() + Owner().Forward() * intoWall);
  }
  RoomModelView* room = roomModel->Get();
  if (!room) return 0;
  room->MoveWalls(list);
  float deepest = 0;  // where two walls meet, it must not stick out above the lower one
  for (size_t wall : walls) deepest = std::max(deepest, room->SinkFraction(wall));
  return drop * deepest;
}

}  // namespace engine
