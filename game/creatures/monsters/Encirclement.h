#pragma once
#include <optional>
#include <vector>

#include "engine/core/Vector.h"
#include "game/creatures/monsters/AttackCircle.h"

namespace creatures {

class Hunter;
class RoomMonsters;

// Lets a crowd of monsters surround the hero.
//
// Monsters stop as soon as they can strike, so they form a circle around the hero. If others already stand where the
// next monster would arrive, it makes a detour: it walks around the hero until there is a gap in front of it.
//
// It takes the shorter way to a gap, clockwise or counter-clockwise, and keeps to it. It only turns back if there is no
// gap on this way, if there is a wall, or if it is stuck.
class Encirclement {
 public:
  // What a monster remembers about its detour. Clear it when the monster stops.
  struct Detour {
    std::optional<Way> way;      // that it keeps to; unset before its first detour
    double turnedBackUntil = 0;  // because it was stuck

    // Where and when it last got ahead, to notice that it is stuck
    struct Progress {
      engine::Vector2 position;  // room-local
      double time;
    };
    std::optional<Progress> progress;
  };

  explicit Encirclement(const RoomMonsters& room) : room(room) {}

  // Returns the next point of the monster's detour, room-local. Returns nothing if it should walk straight to the hero.
  // `reach` is the distance from which it will attack. Call it every frame while the monster walks.
  std::optional<engine::Vector2> FindDetour(Hunter& monster, float reach);

 private:
  // A living monster in the room, as seen from the hero.
  struct Neighbour {
    const Hunter* monster;
    float distance, direction;  // in metres and degrees
    float avoidanceRadius;
  };

  std::vector<Way> ChooseWays(Hunter& monster, float reach);
  std::optional<engine::Vector2> StepAround(Hunter& monster, Way way) const;
  AttackCircle FindCircle(Hunter& monster, float reach);
  void UpdateNeighbours();

  const RoomMonsters& room;
  std::vector<Neighbour> neighbours;  // found once per frame, for all monsters
  long neighboursFrame = 0;
};

}  // namespace creatures
