#pragma once
#include <vector>

#include "game/ui/screens/ingame/DamageLabel.h"

namespace ui {

// The numbers over whoever was hit. Blows that rain down on one victim add up in one number. While it is off none
// appear.
class DamagePopupCanvas : public engine::Component {
 public:
  // Nothing lost is a miss.
  void ShowDamage(engine::Vector3 position, float damage, config::DamageType look, bool isCrit);
  void OnDisable() override;

 private:
  struct Shown {
    engine::Ref<DamageLabel> label;
    engine::Vector3 position;
    config::DamageType look;
    bool isCrit;
    float damage;
    double since;
  };

  Shown* FindGrowing(engine::Vector3 position, config::DamageType look, bool isCrit);
  void Place(DamageLabel& label, engine::Vector3 position) const;

  std::vector<Shown> spawnedLabels;
  int counter = 0;
};

}  // namespace ui
