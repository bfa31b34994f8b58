#pragma once
#include <optional>
#include <vector>

#include "engine/core/Vector.h"

namespace creatures {

class Hunter;
class Player;

// Lets a crowd of monsters surround the hero.
//
// Monsters stop as soon as they can strike, so they form a circle around the hero. If the next monster would arrive
// where others already stand, it makes a detour: it walks around the hero, clockwise or counter-clockwise, until there
// is a gap between it and the hero.
class Encirclement {
 public:
  enum class Way { Clockwise, CounterClockwise };

  // What a monster remembers about its detour. Clear it when the monster stops.
  struct Detour {
    struct Progress {
      engine::Vector2 position;  // room-local
      double time;
    };
    std::optional<Way> way;            // of the last step around the hero
    std::optional<Progress> progress;  // where and when the monster last got ahead, to notice that it is stuck
    double turnedBackUntil = 0;        // because it was stuck
  };

  explicit Encirclement(Player& hero) : hero(hero) {}

  // Returns the next point of the monster's detour, room-local. Returns nothing if it should walk straight to the hero.
  // `reach` is the distance from which it will attack. Call it every frame while the monster walks.
  std::optional<engine::Vector2> FindDetour(Hunter& monster, float reach);

 private:
  // A living monster in the room, as seen from the hero.
  struct Neighbour {
    const Hunter* monster;
    float distance;
    float direction;  // in degrees
    float avoidanceRadius;
  };
  struct Circle;

  std::vector<Way> ChooseWays(Hunter& monster, float reach);
  std::optional<engine::Vector2> StepAround(Hunter& monster, Way way) const;
  Circle FindCircle(Hunter& monster, float reach);
  void UpdateNeighbours();

  Player& hero;
  std::vector<Neighbour> neighbours;  // found once per frame, for all monsters
  long neighboursFrame = 0;
};

}  // namespace creatures
