#pragma once

namespace ui {

// The buttons of the three skills that the hero has equipped.
class ActiveSkillsPanel {
 public:
  void SetInteractable(bool value) { isInteractable = value; }
  bool IsInteractable() const { return isInteractable; }

 private:
  bool isInteractable = true;
};

}  // namespace ui
