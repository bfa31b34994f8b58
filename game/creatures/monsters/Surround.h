#pragma once
#include <optional>
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

class BaseMonster;
class Player;

// How a crowd closes in on the hero: who finds others standing in its way goes round them, until there is a gap.
class Surround {
 public:
  explicit Surround(Player& hero) : hero(hero) {}
  // The next point of that way, in the room's frame; none while the way is free.
  std::optional<engine::Vector2> WayRound(BaseMonster& monster, float reach);

 private:
  struct Other {
    const BaseMonster* monster;
    float distance, direction, elbowRoom;  // seen from the hero, in degrees
  };
  struct Taken {
    float direction, width;
  };

  void LookRound();
  void FindPlacesTaken(const BaseMonster& monster, float distance, float reach);
  bool IsFree(float direction, float least) const;
  bool IsAnyFree(float least) const;

  Player& hero;
  long frame = 0;
  std::vector<Other> others;  // in this frame; it serves all who ask
  std::vector<Taken> taken;   // by those who stand nearer than the one who asks
};

}  // namespace creatures
