#pragma once
#include <optional>
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

class BaseMonster;
class Player;

// Lets a crowd of monsters surround the hero.
//
// Monsters that have arrived stand in a circle around the hero. If there is already one where the next monster would
// arrive, that one makes a detour: it walks around the hero, step by step, until it gets to a gap. If it gets stuck on
// the way, it walks to the other side for a moment.
class Encirclement {
 public:
  // What a monster remembers while it is on its way to the hero.
  struct Detour {
    float side = 0;          // which way it walks around the hero: 1 or -1; 0 if it hasn't had to yet
    double sidestepEnd = 0;  // until then, it keeps walking to that side, because it was stuck

    // Where and when it last got ahead. There is no time if it has only just set off.
    engine::Vector2 lastProgress;  // room-local
    std::optional<double> lastProgressTime;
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

  // A step around the hero.
  struct Step {
    engine::Vector2 end;
    float side;
  };

  std::optional<Step> FindStep(BaseMonster& monster, float reach);
  std::optional<Step> StepAround(BaseMonster& monster, float side) const;
  std::optional<Step> StepTowardsGap(BaseMonster& monster, const Circle& circle, const std::vector<float>& sides) const;
  Circle FindCircle(BaseMonster& monster, float reach);
  void UpdateNeighbours();

  Player& hero;
  std::vector<Neighbour> neighbours;  // found once per frame, for all monsters
  long neighboursFrame = 0;
};

}  // namespace creatures
