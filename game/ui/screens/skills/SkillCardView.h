#pragma once
#include "engine/ui/Label.h"
#include "game/ui/screens/skills/SkillPicture.h"
#include "game/ui/screens/skills/SkillPurchaseButton.h"

namespace ui {

// A skill in the list: its current level, and what the next one requires.
class SkillCardView : public engine::Component {
 public:
  static void Describe(engine::Description<SkillCardView>& d);
  void Show(const config::PlayerSkillGroup& skill, bool isChosen);

 private:
  engine::Ref<SkillPicture> picture;
  engine::Ref<engine::Label> title, level;
  engine::Ref<engine::Object> lock;
  engine::Ref<SkillPurchaseButton> purchase;
};

}  // namespace ui
