#pragma once
#include "game/creatures/BaseCreature.h"

namespace world {
class Portal;
}

namespace creatures {

class Agent;

// The hero. He walks by himself from exit to exit; the level follows him by his RoomChanged.
class Player : public BaseCreature {
 public:
  static void Describe(engine::Description<Player>& d);
  Player();
  void Spawn(world::Room& room) override;  // with the light that he carries

  float AccelerationSpeed() const override { return 15; }
  CreatureAgentType AgentType() const override;
  void AttachAgent() override;
  void FindPath() override;

  void SpawnState_Exit() override;
  void IdleState_Enter() override;
  void MoveState_Enter() override;

  bool IsInBossRoom() const;
  bool DoShowPortalButton() const;
  void OpenPortal();  // nothing in a boss room
  void ExitPortal() { Send(events::ExitPortal); }
  void PortalState_Enter() override;
  void PortalState_Exit() override;

 protected:
  void OnRoomChanged(world::Room* oldRoom, world::Room* newRoom) override;

 private:
  void OnTargetAgentReachedHandler(Agent* reached);

  engine::Connection targetReached;
  engine::Ref<world::Portal> portal;  // while he is on his way through it
};

}  // namespace creatures
