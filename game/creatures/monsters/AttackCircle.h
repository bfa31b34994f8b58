#pragma once
#include <vector>

namespace creatures {

enum class Way { Clockwise, CounterClockwise };  // around the hero, seen from above
Way Opposite(Way way);
float Sign(Way way);  // angles grow counter-clockwise, so this is 1 for counter-clockwise, and -1 for clockwise

// The monsters that stand around the hero and attack, and the gaps between them. All angles are in degrees, as seen
// from the hero.
//
// Monsters like to stand 55 degrees apart. If that leaves no gap for the next one, they may stand so close that they
// touch each other.
class AttackCircle {
 public:
  struct Monster {
    float direction;      // where it stands
    float touchingAngle;  // between it and the next monster, if they touch each other; see `TouchingAngle`
  };
  explicit AttackCircle(std::vector<Monster> monsters);

  bool IsFree(float direction) const;  // can the next monster stand here?

  // Returns how far it is from a direction to the nearest gap on this way. Searches only half the circle, and returns
  // `noGap` if there is none.
  float AngleToGap(float direction, Way way) const;
  static constexpr float noGap = 360;

 private:
  bool IsFull() const;

  std::vector<Monster> monsters;
  float spacing = 55;
};

// The angle between two monsters with these radii that touch each other, at this distance from the hero.
float TouchingAngle(float radius, float otherRadius, float distance);

}  // namespace creatures
