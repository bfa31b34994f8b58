#pragma once
#include "engine/ui/Label.h"
#include "game/config/SkillDefinitions.h"
#include "game/ui/common/PriceLabel.h"
#include "game/ui/controls/DoubleTap.h"

namespace ui {

// Learns a skill for skill points, or upgrades it for gold. Shows the price, or what is still required.
class SkillPurchaseButton : public engine::Component {
 public:
  static void Describe(engine::Description<SkillPurchaseButton>& d);
  void Show(const config::PlayerSkillGroup& group);
  void Press();

 private:
  void Learn();
  void Upgrade();

  std::string skill;
  DoubleTap taps{0.6};     // players may want several steps
  bool namesStep = false;  // also shows what the price is for
  engine::Ref<PriceLabel> price;
  engine::Ref<engine::Label> text;
};

}  // namespace ui
