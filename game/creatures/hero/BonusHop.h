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

// The hero's way into the bonus room and back. He hops through the entrance that the player has opened and falls into
// the room; once it is cleared he rises from where he has landed, and hops out to where he stood before.
class BonusHop {
 public:
  explicit BonusHop(Player& hero) : hero(hero) {}

  engine::Ref<world::RoomItem> Entrance;  // which he is sent to, until he is back from it
  void GoTo(world::RoomItem& entrance);
  bool IsDue() const;  // he stands where one begins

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

  Step Glide(engine::Vector3 from, engine::Vector3 to, bool isWayIn);
  Step Lift(float end);
  world::Level& Level() const;

  Player& hero;
  foundation::ContinuesPath path;
  engine::Vector3 initPosition;  // where he stood before
  float height = 0;              // above the floor of the bonus room
};

}  // namespace creatures
