#pragma once
#include <initializer_list>
#include <optional>
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

class BaseMonster;
class Player;

// Lets a crowd surround the hero. A monster that finds others in its way walks around them until there is a gap. If it
// gets stuck, it sidesteps.
class Encirclement {
 public:
  // What a monster remembers until it attacks or gets hit.
  struct Detour {
    float side = 0;  // 1 or -1, around the hero; kept as long as there is a way on. 0 before the first detour
    engine::Vector2 lastProgress;  // room-local
    double lastProgressTime = 0;   // 0 at the start
    double sidestepEnd = 0;
  };

  explicit Encirclement(Player& hero) : hero(hero) {}
  // Next point of the detour, room-local; empty if the way is clear.
  std::optional<engine::Vector2> FindDetour(BaseMonster& monster, float reach);

 private:
  struct Neighbour {
    const BaseMonster* monster;
    float distance, direction, avoidanceRadius;  // from the hero; direction in degrees
  };
  struct OccupiedSector {
    float direction, spacing;  // degrees; the next monster needs at least `spacing` to either side
  };

  void UpdateNeighbours();
  void FindOccupiedSectors(const BaseMonster& monster, float distance, float reach);
  bool IsFree(float direction, float minSpacing) const;
  bool IsAnyFree(float minSpacing) const;
  // Like FindDetour. `side` is 1 or -1, as in Detour.
  std::optional<engine::Vector2> StepAround(BaseMonster& monster, float side) const;
  std::optional<engine::Vector2> Sidestep(BaseMonster& monster) const;
  std::optional<engine::Vector2> StepTowardsGap(BaseMonster& monster, std::initializer_list<float> sides,
                                                float minSpacing) const;

  Player& hero;
  long frame = 0;
  std::vector<Neighbour> neighbours;     // updated once per frame, for all monsters
  std::vector<OccupiedSector> occupied;  // by monsters that are closer to the hero
};

}  // namespace creatures
