#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/controls/InfoView.h"
#include "game/ui/screens/skills/SkillHandle.h"
#include "game/ui/screens/skills/SkillPicture.h"
#include "game/ui/screens/skills/SkillPurchaseButton.h"
#include "game/ui/windows/Window.h"

namespace ui {

// What a skill does, and what it would do at its next level. Here it is learnt, bettered and taken into battle.
class SkillInfoView : public Window {
 public:
  static void Describe(engine::Description<SkillInfoView>& d);
  void OnCreate() override;
  std::string_view WindowName() const override { return "SkillInfo"; }

  void Show(PickedSkill picked);
  const std::string& Skill() const { return skill.id; }
  void Select();  // the player chooses a slot for it

 private:
  void Refresh() override;
  void ShowFigures(const config::PlayerSkillGroup& group, int learnt);  // 0: he has not learnt it

  PickedSkill skill;
  engine::Ref<engine::Panel> content;
  engine::Ref<SkillPicture> picture;
  engine::Ref<engine::Label> title, level, description;
  engine::Ref<InfoView> line;  // the pattern of all
  engine::Ref<SkillPurchaseButton> purchase;
  engine::Ref<engine::Button> select;
};

}  // namespace ui
