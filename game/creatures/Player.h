#pragma once
#include "game/creatures/BaseCreature.h"

namespace creatures {

// The hero. He walks by himself from room to room, and the level follows him by his RoomChanged.
class Player : public BaseCreature {
 public:
  static void Describe(engine::Description<Player>& d);
};

}  // namespace creatures
