#pragma once
#include "engine/scene/Component.h"
#include "game/foundation/ContinuesPath.h"

namespace world {

class Room;

// Carries the hero to the boss: it grows where he stands, takes him along, and sinks into the floor of the boss room.
class Portal : public engine::Component {
 public:
  static void Describe(engine::Description<Portal>& d);
  void OnCreate() override;
  void OnUpdate() override;

  void Init(Room& to);
  void StopManually();  // the hero stays where he is

 private:
  using Step = foundation::ContinuesPath::Statuses;
  Step Grow();
  Step Carry();
  Step Sink();

  float spawnPortalTime = 0.5f;
  float teleportAnimationDuration = 1;
  float portalDestroyAnimation = 0.5f;

  foundation::ContinuesPath path;
  engine::Ref<Room> target;
};

}  // namespace world
