#pragma once
#include "engine/ui/Label.h"
#include "game/config/SkillDefinitions.h"
#include "game/ui/common/PriceLabel.h"

namespace ui {

// Learns a skill for skill points. Once the hero knows it, the button upgrades it for gold. It shows the price, or why
// the skill can't be learned or upgraded yet.
class SkillPurchaseButton : public engine::Component {
 public:
  static void Describe(engine::Description<SkillPurchaseButton>& d);
  void Show(const config::PlayerSkillGroup& group);
  const std::string& Skill() const { return skill; }
  void Press();

 private:
  void ShowPrice(const std::string& action, std::string_view icon, const std::string& amount);
  void ShowObstacle(const std::string& reason);
  void Learn();
  void EquipLearned();
  void Upgrade();

  std::string skill;
  bool namesAction = false;  // also shows "Learn" or "Upgrade"
  engine::Ref<PriceLabel> price;
  engine::Ref<engine::Label> text;
};

}  // namespace ui
