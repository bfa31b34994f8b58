#pragma once
#include "engine/core/Ref.h"
#include "engine/core/Vector.h"
#include "game/foundation/ContinuesPath.h"

namespace world {
class Level;
class RoomItem;
}  // namespace world

namespace creatures {

class Player;

// The hero's jump into the bonus room and back. The hero hops through the entrance that the player opened and drops
// into the room. Once it is cleared, they rise from where they landed and hop back to where they stood before.
class BonusHop {
 public:
  explicit BonusHop(Player& hero) : hero(hero) {}

  engine::Ref<world::RoomItem> Entrance;  // where the hero was sent; null once they are back
  void GoTo(world::RoomItem& entrance);
  bool CanStart() const;  // the hero is where a jump starts

  void Begin();
  void Update();
  void End();

 private:
  using Step = foundation::ContinuesPath::Statuses;
  bool IsInBonusRoom() const;

  Step GlideToEntrance();
  void EnterBonusRoom();
  Step Fall();

  Step Rise();
  void LeaveBonusRoom();
  Step GlideBack();

  Step Glide(engine::Vector3 from, engine::Vector3 to, bool isEntering);
  Step Lift(float end);
  world::Level& Level() const;

  Player& hero;
  foundation::ContinuesPath path;
  engine::Vector3 initPosition;  // where the hero stood before
  float height = 0;              // above the floor of the bonus room
};

}  // namespace creatures
