#pragma once
#include "engine/ui/Label.h"
#include "game/config/SkillDefinitions.h"
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/things/PriceLabel.h"

namespace ui {

// Teaches the hero a skill for points, or betters it for gold. It says what that costs, else what it waits for.
class SkillPurchaseButton : public engine::Component {
 public:
  static void Describe(engine::Description<SkillPurchaseButton>& d);
  void Show(const config::PlayerSkillGroup& shown);
  void Press();

 private:
  void Learn();
  void Improve();

  std::string skill;
  DoubleTap taps;
  bool namesStep = false;  // beside its price
  engine::Ref<PriceLabel> price;
  engine::Ref<engine::Label> text;
};

}  // namespace ui
