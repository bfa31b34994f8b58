#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/run/RunContext.h"

namespace foundation {
struct IPlaceable;
}
namespace creatures {
class NavData;
}
namespace world {
class InteractiveRoomItem;
class Room;
}  // namespace world

namespace run {

// Sets up the room that the hero enters: the navigation mesh, and the sounds and notifications of the items that can be
// used. It also creates agents at the places that the hero may walk to: the exit, and a bonus entrance once the player
// has opened it.
class HeroRoom : public engine::Listener {
 public:
  HeroRoom(const RunContext& context, creatures::NavData* navigation);  // navigation may be null

  void Enter(world::Room& room, foundation::IPlaceable* exit);  // exit: null if the hero leaves by a portal
  void Leave(world::Room& room);
  void RestartItemSounds(const world::Room& room) const;  // of usable items, after all sounds were stopped

 private:
  void AnnounceItems(world::Room& room);
  void MakeWalkingTarget(world::InteractiveRoomItem& bonusEntrance);

  RunContext context;
  engine::Ref<creatures::NavData> navigation;
};

}  // namespace run
