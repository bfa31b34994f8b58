#include "engine/render/seen/OnWall.h"

#include <algorithm>

#include "engine/scene/Description.h"

namespace engine {

void OnWall::Describe(Description<OnWall>& d) {
  FIELDS(drop);
}

float OnWall::Sunk(const DrawList& list) {
  constexpr float intoWall = 0.5f;
  if (!stone) {
    stone = Owner().GetAbove<StoneView>();
    if (const StoneView* room = stone->Get()) walls = room->WallsAt(Owner().Position() + Owner().Forward() * intoWall);
  }
  StoneView* room = stone->Get();
  if (!room) return 0;
  float deepest = 0;  // where two walls meet, it must not stick out above the lower one
  for (size_t wall : walls) deepest = std::max(deepest, room->SunkShare(wall, list));
  return drop * deepest;
}

}  // namespace engine
