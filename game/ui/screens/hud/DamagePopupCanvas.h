#pragma once
#include <vector>

#include "game/ui/screens/hud/DamageLabel.h"

namespace combat {
struct ITargetable;
}

namespace ui {

// Damage numbers above whatever was hit. Rapid hits on the same target add up to a single number. While this component
// is disabled, no numbers appear.
class DamagePopupCanvas : public engine::Component {
 public:
  // Zero damage is shown as a miss.
  void ShowDamage(const combat::ITargetable& target, float damage, config::DamageType type, bool isCrit);
  void OnDisable() override;

 private:
  struct Shown {
    engine::Ref<DamageLabel> label;
    const combat::ITargetable* target;  // only for comparison; may have been destroyed
    config::DamageType type;
    bool isCrit;
    float damage;
    double shownAt;
  };

  Shown* FindGrowing(const combat::ITargetable& target, config::DamageType type, bool isCrit);
  void Place(DamageLabel& label, engine::Vector3 position) const;
  void MoveToFreeSpace(DamageLabel& label) const;

  std::vector<Shown> spawnedLabels;
  int nextDirection = 0;
};

}  // namespace ui
