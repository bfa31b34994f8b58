#pragma once
#include "game/creatures/BaseCreature.h"

namespace creatures {

class Agent;
class DynamicAgent;

// The hero. He walks by himself from exit to exit; the level follows him by his RoomChanged.
class Player : public BaseCreature {
 public:
  static void Describe(engine::Description<Player>& d);
  void Spawn(world::Room& room) override;  // with the light that he carries
  void OnUpdate() override;

  bool IsInBossRoom() const;
  bool DoShowPortalButton() const;

 protected:
  void OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) override;

 private:
  void OnTargetAgentReachedHandler(Agent* reached);
  void FollowAgent();

  engine::Ref<DynamicAgent> agent;
};

}  // namespace creatures
