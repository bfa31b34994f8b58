#pragma once
#include <vector>

#include "game/ui/screens/ingame/DamageLabel.h"

namespace ui {

// The numbers over whoever was hit. While it is off none appear.
class DamagePopupCanvas : public engine::Component {
 public:
  // Nothing lost is a miss.
  void ShowDamage(engine::Vector3 position, float damage, config::DamageType look, bool isCrit);
  void OnDisable() override;

 private:
  void Place(DamageLabel& label, engine::Vector3 position) const;

  std::vector<engine::Ref<DamageLabel>> spawnedLabels;
  int counter = 0;
};

}  // namespace ui
