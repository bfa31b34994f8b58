#pragma once
#include "engine/scene/Component.h"
#include "game/foundation/StepQueue.h"

namespace world {
class Room;
}

namespace creatures {

// Takes the hero to the boss: it grows at the hero's position, moves to the boss room with the hero, and sinks into the
// floor there.
class Portal : public engine::Component {
 public:
  static void Describe(engine::Description<Portal>& d);
  void OnCreate() override;
  void OnUpdate() override;

  void Init(world::Room& to);
  void StopManually();  // the hero stays in place

 private:
  using StepResult = foundation::StepResult;
  StepResult Grow();
  StepResult Carry();
  StepResult Sink();

  float spawnPortalTime = 0.5f;
  float teleportAnimationDuration = 1;
  float portalDestroyAnimation = 0.5f;

  foundation::StepQueue steps;
  engine::Ref<world::Room> target;
};

}  // namespace creatures
