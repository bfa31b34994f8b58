#pragma once
#include "game/creatures/BaseCreature.h"

namespace creatures {

// The hero. The level follows him by his RoomChanged.
class Player : public BaseCreature {
 public:
  static void Describe(engine::Description<Player>& d);
  void Spawn(world::Room& room) override;  // with the light that he carries
};

}  // namespace creatures
