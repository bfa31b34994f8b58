#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "game/foundation/StepQueue.h"

namespace world {
class RoomItem;
}

namespace creatures {

class HeroBody;

// The hero's way into the bonus room and back:
// 1. They hop from where they stand to the entrance that the player opened.
// 2. They fall into the bonus room.
// 3. Once it is cleared, they rise from where they landed.
// 4. They hop from the entrance back to where they stood before.
class BonusHop {
 public:
  explicit BonusHop(HeroBody& hero) : hero(hero) {}

  engine::Ref<world::RoomItem> entrance;  // where the hero was sent; null once they are back
  void GoTo(world::RoomItem& entrance);
  bool CanStart() const;  // the hero is where a hop starts

  void Begin();  // into the bonus room or, if the hero is there, back
  void Update();
  void End();

 private:
  using StepResult = foundation::StepResult;
  bool IsInBonusRoom() const;

  // Into the bonus room
  StepResult HopToEntrance();
  void EnterBonusRoom();
  StepResult Fall();

  // Back
  StepResult Rise();
  void LeaveBonusRoom();
  StepResult HopBack();

  StepResult Hop(engine::Vector3 from, engine::Vector3 to);
  StepResult MoveToHeight(float end);

  HeroBody& hero;
  foundation::StepQueue steps;
  engine::Vector3 startPosition;  // where the hero stood before
  float height = 0;               // above the floor of the bonus room
};

}  // namespace creatures
