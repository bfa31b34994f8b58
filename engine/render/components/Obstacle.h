#pragma once
#include "engine/core/Time.h"
#include "engine/render/drawing/DrawList.h"

namespace engine {

// Something that must disappear while it hides the hero or their opponent.
//
// The opponent is the closest enemy, so it changes again and again while a pack moves around the hero. Obstacles that
// hide only some of the enemies would keep coming and going. So, in a fight, they stay away for 5 seconds longer.
class Obstacle {
 public:
  // Call this in every frame.
  void Update(bool hidesSomebody, const DrawList& list) {
    constexpr double delay = 5;  // seconds
    if (hidesSomebody) lastInTheWay = Time::Now();
    const bool isFighting = list.toSecondFocus != Vector3{};
    const bool staysAway = isInTheWay && isFighting && Time::Now() < lastInTheWay + delay;
    isInTheWay = hidesSomebody || staysAway;
  }
  bool IsInTheWay() const { return isInTheWay; }

 private:
  bool isInTheWay = false;
  double lastInTheWay = -INFINITY;
};

}  // namespace engine
