#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/config/DamageType.h"

namespace combat {
struct DamageOverTimeEffect;
}

namespace creatures {

// Adds up a creature's damage from burns and poison, and displays the total once a second.
class DamageOverTime : public engine::Component {
 public:
  void Add(float damage, const combat::DamageOverTimeEffect& effect);
  void OnUpdate() override;
  void OnDisable() override { dots.clear(); }  // don't carry damage over to the next life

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
