#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/controls/InfoRow.h"
#include "game/ui/screens/skills/SkillHandle.h"
#include "game/ui/screens/skills/SkillPicture.h"
#include "game/ui/screens/skills/SkillPurchaseButton.h"
#include "game/ui/windows/Window.h"

namespace ui {

// Details of a skill at its current and its next level. Here the player can learn, upgrade and equip it.
class SkillInfoWindow : public Window {
 public:
  static void Describe(engine::Description<SkillInfoWindow>& d);
  std::string_view WindowName() const override { return "SkillInfo"; }
  bool StaysOpen(const engine::Object& pressed) const override;  // for the button in the list that learns this skill

  void Show(PickedSkill picked);
  const std::string& Skill() const { return skill.id; }
  void Select();  // lets the player choose a slot for it

 private:
  void Refresh() override;
  void ShowStats(const config::PlayerSkillGroup& group, int learnedLevel);  // 0: not learned yet

  PickedSkill skill;
  engine::Ref<engine::Panel> content;
  engine::Ref<SkillPicture> picture;
  engine::Ref<engine::Label> title, level, nextLevel, description;
  engine::Ref<InfoRow> line;  // template for all lines
  engine::Ref<SkillPurchaseButton> purchase;
  engine::Ref<engine::Button> select;
};

}  // namespace ui
