#pragma once
#include <optional>
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

class BaseMonster;
class Player;

// Lets a crowd surround the hero. A monster that finds others in its way walks around them until there is a gap.
class Surround {
 public:
  explicit Surround(Player& hero) : hero(hero) {}
  // Next point of the detour, room-local; empty if the way is clear.
  std::optional<engine::Vector2> WayRound(BaseMonster& monster, float reach);

 private:
  struct Other {
    const BaseMonster* monster;
    float distance, direction, elbowRoom;  // from the hero; direction in degrees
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
  std::vector<Other> others;  // updated once per frame, for all monsters
  std::vector<Taken> taken;   // by monsters that are closer to the hero
};

}  // namespace creatures
