#pragma once
#include <string>
#include <vector>

#include "game/ui/screens/hud/DamageLabel.h"

namespace combat {
struct ITargetable;
}

namespace ui {

// Damage numbers above whatever was hit, and a few words. Rapid hits on the same target add up to a single number.
// While this component is disabled, nothing appears.
class DamagePopupCanvas : public engine::Component {
 public:
  // Zero damage is shown as a miss.
  void ShowDamage(const combat::ITargetable& target, float damage, config::DamageType type, bool isCrit);
  void ShowWords(const combat::ITargetable& target, const std::string& text);
  void OnDisable() override;

 private:
  struct Shown {
    engine::Ref<DamageLabel> label;
    const combat::ITargetable* target = nullptr;  // only for comparison; may have been destroyed
    config::DamageType type{};
    bool isCrit = false;
    float damage = 0;  // 0 for words
    double shownAt = 0;
  };

  // Fills in the label, the target and the time.
  void Show(const combat::ITargetable& target, const std::string& text, Shown shown);
  Shown* FindGrowing(const combat::ITargetable& target, config::DamageType type, bool isCrit);
  void Place(DamageLabel& label, engine::Vector3 position) const;
  void MoveToFreeSpace(DamageLabel& label) const;

  std::vector<Shown> spawnedLabels;
  int nextDirection = 0;
};

}  // namespace ui
