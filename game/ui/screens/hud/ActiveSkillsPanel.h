#pragma once
#include <array>
#include <vector>

#include "game/creatures/ActiveSkillState.h"
#include "game/ui/screens/hud/CooldownButton.h"

namespace ui {

// The buttons for the three equipped skills.
class ActiveSkillsPanel : public engine::Component {
 public:
  static constexpr int slots = 3;

  static void Describe(engine::Description<ActiveSkillsPanel>& d);
  void OnCreate() override;
  void OnLateUpdate() override;

  const creatures::ActiveSkillState* Skill(int slot) const;  // slots count from 0; null if the slot is empty
  bool CanPress(int slot) const { return CanPress(Skill(slot)); }
  void Press(int slot);  // makes the hero use the skill next

 private:
  bool CanPress(const creatures::ActiveSkillState* skill) const;
  void Show(int slot);

  std::vector<engine::Ref<CooldownButton>> buttons;
  std::array<std::string, slots> shown;  // ids of the skills on display
};

}  // namespace ui
