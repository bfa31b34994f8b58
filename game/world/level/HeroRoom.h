#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "game/world/level/LevelContext.h"

namespace foundation {
struct IPlaceable;
}
namespace creatures {
class Agent;
class NavData;
}  // namespace creatures

namespace world {

class InteractiveRoomItem;
class Room;

// What the hero's room offers him: ground to walk on, a way out, and things to use, which are heard and shown.
class HeroRoom : public engine::Listener {
 public:
  HeroRoom(const LevelContext& context, creatures::NavData* navigation);  // navigation may be none

  void Enter(Room& room, foundation::IPlaceable* exit);  // none where he leaves by a portal
  void Leave(Room& room);
  void Hum(const Room& room) const;  // what can be used there, once more after all was silent

  creatures::Agent* ExitAgent() const { return exitAgent.Get(); }
  creatures::Agent* BonusEntranceAgent() const { return bonusEntranceAgent.Get(); }

 private:
  void Offer(Room& room);
  void OnInteractiveRoomItemActivatedHandler(InteractiveRoomItem& entrance);

  LevelContext context;
  engine::Ref<creatures::NavData> navigation;
  engine::Ref<creatures::Agent> exitAgent, bonusEntranceAgent;
};

}  // namespace world
