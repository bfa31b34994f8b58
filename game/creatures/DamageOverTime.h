#pragma once
#include <vector>

#include "game/combat/CreatureStats.h"

namespace combat {
struct DamageOverTimeEffect;
}

namespace creatures {

// Adds up a creature's damage from burns and poison, so that players see the total once a second.
class DamageOverTime {
 public:
  void Add(float damage, const combat::DamageOverTimeEffect& effect);
  std::vector<combat::Hit> TakeDue();  // call it every frame; returns the totals that should be displayed now
  void Clear() { dots.clear(); }

 private:
  struct Dot {
    const combat::DamageOverTimeEffect* effect;  // only compared, never dereferenced
    config::DamageType type;
    float damage;
    double displayTime;
  };
  std::vector<Dot> dots;
};

}  // namespace creatures
