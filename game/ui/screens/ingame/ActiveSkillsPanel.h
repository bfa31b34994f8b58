#pragma once
#include "game/combat/ActiveSkillState.h"

namespace ui {

// The buttons of the three skills that the hero has equipped.
class ActiveSkillsPanel {
 public:
  static constexpr int slots = 3;

  const combat::ActiveSkillState* Skill(int slot) const;  // from 0; none in an empty slot
  bool CanPress(int slot) const;
  void Press(int slot);  // the hero uses the skill next
  void SetInteractable(bool value) { isInteractable = value; }

 private:
  bool isInteractable = true;
};

}  // namespace ui
