#include "engine/render/seen/OnWall.h"

#include "engine/scene/Description.h"

namespace engine {

void OnWall::Describe(Description<OnWall>& d) {
  d.Field("drop", &OnWall::drop);
}

float OnWall::Sunk(const DrawList& list) {
  constexpr float intoWall = 0.5f;
  if (!stone) {
    stone = Owner().GetAbove<StoneView>();
    if (const StoneView* room = stone->Get())
      wall = room->NearestWall(Owner().Position() + Owner().Forward() * intoWall);
  }
  StoneView* room = stone->Get();
  return room ? drop * room->SunkShare(wall, list) : 0;
}

}  // namespace engine
