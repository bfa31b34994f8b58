#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/config/DamageType.h"

namespace combat {
struct DamageOverTimeEffect;
struct Hit;
}  // namespace combat

namespace ui {

// Shows above a creature what it loses. Damage over time adds up and is shown once a second.
class DamageDisplay : public engine::Component {
 public:
  void DisplayDamage(const combat::Hit& hit) const;
  void AddDot(float damage, const combat::DamageOverTimeEffect& effect);
  void OnUpdate() override;

 private:
  struct Dot {
    const combat::DamageOverTimeEffect* effect;  // only compared
    config::DamageType type;
    float damage;
    double displayTime;
  };
  std::vector<Dot> dots;
};

}  // namespace ui
