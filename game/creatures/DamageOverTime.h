#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/config/DamageType.h"

namespace combat {
struct DamageOverTimeEffect;
}

namespace creatures {

// Adds up what a creature loses to burns and poisons, which is shown once a second.
class DamageOverTime : public engine::Component {
 public:
  void Add(float damage, const combat::DamageOverTimeEffect& effect);
  void OnUpdate() override;
  void OnDisable() override { dots.clear(); }  // who comes back from the pool has lost nothing yet

 private:
  struct Dot {
    const combat::DamageOverTimeEffect* effect;  // only compared
    config::DamageType type;
    float damage;
    double displayTime;
  };
  std::vector<Dot> dots;
};

}  // namespace creatures
