#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/controls/InfoRow.h"
#include "game/ui/windows/Window.h"

namespace ui {

// What a new level brings: attributes, skills that the hero can now learn or upgrade, and skill points.
class LevelUpWindow : public Window {
 public:
  static void Describe(engine::Description<LevelUpWindow>& d);
  std::string_view WindowName() const override { return "LevelUp"; }
  bool PausesGame() const override { return true; }

  void Show(int newSkillPoints) { skillPoints = newSkillPoints; }

 private:
  void Refresh() override;

  int skillPoints = 0;
  engine::Ref<engine::Panel> content;
  engine::Ref<engine::Label> level, skillPointsText;
  engine::Ref<InfoRow> attribute, skill;  // templates
  engine::Ref<engine::Object> skillsTitle;
};

}  // namespace ui
