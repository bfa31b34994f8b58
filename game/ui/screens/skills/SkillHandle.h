#pragma once
#include <string>

#include "engine/ui/PointerEvent.h"

namespace ui {

class SkillsScreen;

// A skill that the player has picked from the list or from one of the slots.
struct PickedSkill {
  static constexpr int list = -1;

  std::string id;  // empty for an empty slot
  int slot = list;
};

// Lets the player press a skill to see its details, or drag it into a slot.
class SkillHandle : public engine::Component, public engine::DragHandler {
 public:
  static void Describe(engine::Description<SkillHandle>& d);
  void SetSkill(PickedSkill picked) { skill = std::move(picked); }
  void Press();

  void OnBeginDrag(const engine::PointerEvent&) override;
  void OnDrag(const engine::PointerEvent& pointer) override;
  void OnEndDrag(const engine::PointerEvent& pointer) override;

 private:
  SkillsScreen& Screen() const;

  PickedSkill skill;
};

}  // namespace ui
