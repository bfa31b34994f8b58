#pragma once
#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/screens/skills/SkillCardView.h"
#include "game/ui/screens/skills/SkillHandle.h"
#include "game/ui/screens/skills/SkillSlot.h"
#include "game/ui/windows/Screen.h"

namespace ui {

class VideoButton;

// The skills of the hero's class by element, and the three slots for equipped ones. To equip a skill, the player drags
// it into a slot, or opens its details and then chooses a slot.
class SkillsScreen : public Screen {
 public:
  static void Describe(engine::Description<SkillsScreen>& d);
  void OnCreate() override;
  void OnDisable() override;
  std::string_view WindowName() const override { return "Skills"; }
  void Leave() override;             // if the player is choosing a slot, only cancels that
  int LowestOrder() const override;  // above header and footer while the player is choosing a slot, to darken them too

  bool IsChoosingSlot() const { return state == State::ChoosingSlot; }

  void ShowDetails(const std::string& skillID);  // also selects its tab
  void ChooseSlot(const PickedSkill& skill);
  void CancelChoice();
  void AskToForget();

  // Input from the cards and slots
  void Press(const PickedSkill& pressed);
  void BeginDrag(const PickedSkill& skill);
  void Drag(engine::Vector2 pointer);
  void EndDrag(const engine::Object* under);

 private:
  enum class State {
    Browsing,
    Dragging,      // the player drags a skill to a slot
    ChoosingSlot,  // everything except the slots is dark, until the player presses a slot for a skill
  };

  void Refresh() override;
  std::vector<const config::PlayerSkillGroup*> Skills() const;
  void SetState(State newState);
  void EquipMoved(int slot);

  State state = State::Browsing;
  PickedSkill moved;  // the skill to put into a slot; only valid while dragging or choosing a slot
  engine::Ref<engine::Label> points;
  engine::Ref<Tabs> tabs;
  engine::Ref<VideoButton> forget;
  engine::Ref<SkillCardView> card;  // template for all cards
  std::vector<engine::Ref<SkillSlot>> slots;
  engine::Ref<engine::Object> fader;  // darkens everything except the slots
  engine::Ref<SkillPicture> dragged;  // follows the pointer
};

}  // namespace ui
