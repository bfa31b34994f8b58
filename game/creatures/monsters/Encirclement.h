#pragma once
#include <optional>
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

class BaseMonster;
class Player;

// Lets a crowd of monsters surround the hero.
//
// Monsters stop as soon as they can strike, so they form a circle around the hero. If the next monster would arrive
// where others already stand, it makes a detour: it walks around the hero, step by step, until it gets to a gap.
class Encirclement {
 public:
  // What a monster remembers while it is on its way to the hero.
  struct Detour {
    float side = 0;  // which way it walks around the hero: 1 or -1; 0 if it hasn't had to yet

    // A monster that hardly gets ahead is stuck. Then it walks to the other side for a moment.
    engine::Vector2 lastProgress;            // where it last got ahead, room-local
    std::optional<double> lastProgressTime;  // unset if it has only just set off
    double otherSideUntil = 0;
  };

  explicit Encirclement(Player& hero) : hero(hero) {}

  // Returns the next point of the monster's detour, room-local. Returns nothing if it can walk straight to the hero.
  // `reach` is the distance from which it will attack.
  std::optional<engine::Vector2> FindDetour(BaseMonster& monster, float reach);

 private:
  // A living monster in the room, as seen from the hero.
  struct Neighbour {
    const BaseMonster* monster;
    float distance;
    float direction;  // in degrees
    float avoidanceRadius;
  };
  struct Circle;

  std::optional<engine::Vector2> StepAround(BaseMonster& monster, float side) const;
  Circle FindCircle(BaseMonster& monster, float reach, float spacing);
  void UpdateNeighbours();

  Player& hero;
  std::vector<Neighbour> neighbours;  // found once per frame, for all monsters
  long neighboursFrame = 0;
};

}  // namespace creatures
