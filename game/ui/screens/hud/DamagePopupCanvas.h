#pragma once
#include <string>
#include <vector>

#include "game/ui/screens/hud/DamageLabel.h"

namespace combat {
struct Hit;
struct ITargetable;
}  // namespace combat

namespace ui {

// Damage numbers above whoever was hit, and a few words. While this component is disabled, nothing appears.
class DamagePopupCanvas : public engine::Component {
 public:
  // Zero damage is shown as a miss.
  void ShowDamage(const combat::ITargetable& target, const combat::Hit& hit);
  void ShowWords(const combat::ITargetable& target, const std::string& text);
  void OnDisable() override;

 private:
  void Show(const combat::ITargetable& target, const std::string& text, config::DamageType type, bool isCrit);
  void Place(DamageLabel& label, engine::Vector3 position) const;
  void MoveToFreeSpace(DamageLabel& label) const;

  std::vector<engine::Ref<DamageLabel>> spawnedLabels;
  int nextDirection = 0;
};

}  // namespace ui
