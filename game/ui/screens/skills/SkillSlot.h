#pragma once
#include "engine/ui/Label.h"
#include "game/model/account/Skill.h"
#include "game/ui/screens/skills/SkillPicture.h"

namespace ui {

// One of the slots for equipped skills.
class SkillSlot : public engine::Component {
 public:
  static void Describe(engine::Description<SkillSlot>& d);
  int Index() const { return Owner().SiblingIndex(); }
  void Show(const model::Skill* skill, bool isOffered);  // `isOffered`: the player can put another skill here
  void SetChosen(bool value) { chosen->SetActive(value); }

 private:
  engine::Ref<SkillPicture> picture;
  engine::Ref<engine::Label> level;
  engine::Ref<engine::Object> offer, chosen;
};

}  // namespace ui
