#pragma once
#include <optional>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/controls/TabsHolder.h"
#include "game/ui/screens/skills/SkillCardView.h"
#include "game/ui/screens/skills/SkillHandle.h"
#include "game/ui/screens/skills/SkillSlot.h"
#include "game/ui/windows/Screen.h"

namespace ui {

// What the hero can do and can still learn, by element, and the three skills that he takes into battle. One comes into
// a slot by dragging it there, or by choosing the slot for a skill of which one has read.
class SkillsInterface : public Screen {
 public:
  static void Describe(engine::Description<SkillsInterface>& d);
  void OnCreate() override;
  void OnDisable() override;
  std::string_view WindowName() const override { return "Skills"; }
  void Leave() override;  // the choice of a slot, before the screen

  bool IsChoosingSlot() const { return fader->ActiveSelf(); }
  const config::PlayerSkillGroup& FirstSkill() const { return *Skills().front(); }  // of those listed

  void ChooseSlot(const PickedSkill& skill);
  void CancelChoice();
  void AskToForget();

  // Of its cards and slots
  void Press(const PickedSkill& skill);
  void BeginDrag(const PickedSkill& skill);
  void Drag(engine::Vector2 pointer);
  void EndDrag(const engine::Object* under);

 private:
  void Refresh() override;
  std::vector<const config::PlayerSkillGroup*> Skills() const;
  void PutDown();
  void Equip(const PickedSkill& skill, int slot);

  std::optional<PickedSkill> moved;  // on its way into a slot
  engine::Ref<engine::Label> points;
  engine::Ref<TabsHolder> tabs;
  engine::Ref<engine::Button> forget;
  engine::Ref<SkillCardView> card;  // the pattern of all
  std::vector<engine::Ref<SkillSlot>> slots;
  engine::Ref<engine::Object> fader;  // over all but the slots, while one is to be chosen
  engine::Ref<SkillPicture> dragged;  // under the pointer
};

}  // namespace ui
