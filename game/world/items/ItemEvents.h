#pragma once
#include "engine/core/Event.h"

namespace world {

class InteractiveRoomItem;
class RoomItem;

// What happens to the items in the rooms. A service of the session.
struct ItemEvents {
  engine::Event<InteractiveRoomItem&, bool> OnNear;  // it is in reach and usable (true), or no longer (false)
  // It was broken or opened. The level gives the hero what is in it.
  engine::Event<RoomItem&> OnOpened;
};

}  // namespace world
