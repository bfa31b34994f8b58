#pragma once
#include "engine/scene/Component.h"

namespace combat {
struct DamageOverTimeEffect;
struct Hit;
}  // namespace combat

namespace ui {

// Shows above a creature what it loses. Damage over time adds up and is shown once a second.
class DamageDisplay : public engine::Component {
 public:
  void DisplayDamage(const combat::Hit& /*hit*/) {}  // nothing lost: a miss
  void AddDot(float /*damage*/, const combat::DamageOverTimeEffect& /*effect*/) {}
};

}  // namespace ui
