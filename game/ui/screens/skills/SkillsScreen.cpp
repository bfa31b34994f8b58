/*
 * Shows the skills of one element together with the equipped ones and lets the player move skills
 * into slots. A press opens the details, from which ChooseSlot can start the choice of a slot, and
 * the next press on a slot completes it. A drag does the same in one movement through BeginDrag,
 * Drag and EndDrag. Both routes meet in EquipMoved, which reads `moved` and must run before
 * anything else overwrites it. Changes of state go through SetState, which also asks for a redraw.
 */
#include "game/ui/screens/skills/SkillsScreen.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"
#include "game/app/App.h"
#include "game/app/Session.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/presentation/texts/NumberFormatter.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Tables.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/skills/SkillInfoWindow.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"

namespace ui {

using app::App;

void SkillsScreen::Describe(engine::Description<SkillsScreen>& d) {
  FIELDS(points, tabs, forget, card, slots, fader, dragged);
  FUNCTIONS(CancelChoice, AskToForget);
}

void SkillsScreen::OnCreate() {
  RefreshOn(tabs->onTabSelected);
}

void SkillsScreen::OnDisable() {
  SetState(State::Browsing);
}

// The skills of the selected element
std::vector<const config::PlayerSkillGroup*> SkillsScreen::Skills() const {
  return Tables().playerAttacks.GetSkills(Hero().playerClass, tabs->SelectedAs<config::DamageType>());
}

void SkillsScreen::Refresh() {
  const model::Hero& hero = Hero();
  points->SetText(engine::Translate("uilabel_skillsview_skillpointslabel", hero.SkillPoints()));
  forget->Show(app::Session<shop::Advertisements>().returnSkillPoints, engine::Translate("uilabel_skillsview_forget"),
               {.whyNot = hero.skills.empty() ? "refusal_nothinglearnt" : ""});
  const SkillInfoWindow& info = Gui().GetWindow<SkillInfoWindow>();
  const std::string openSkill = info.IsOpen() ? info.Skill() : "";
  ShowEach(card, Skills(), [&](SkillCardView& row, const config::PlayerSkillGroup* skill) {
    row.Show(*skill, openSkill == skill->GroupID());
  });
  for (auto& slot : slots) {
    // Slots are matched to skills by their place in the scene, not by their place in `slots`. The
    // entry is null if nothing is equipped there.
    const auto& skill = hero.EquippedSkills().at(static_cast<size_t>(slot->Index()));
    const bool isOffered = state != State::Browsing;
    slot->Show(skill.get(), isOffered);
    slot->SetChosen(skill && skill->id == openSkill);
  }
}

// The tab is selected first, so that the list behind the details contains the skill. While
// browsing, Press then opens the details and invalidates the screen, which brings the cards to the
// new tab. During the choice of a slot, Press would take this as the choice instead.
void SkillsScreen::ShowDetails(const std::string& skillID) {
  const config::DamageType element = Tables().playerAttacks.GetSkillGroup(skillID).DamageType;
  tabs->SelectTabSilently(engine::NameOf(element));
  Press({.id = skillID});
}

// Leaving takes two steps while a slot is being chosen: the first ends the choice, the second
// leaves the screen.
void SkillsScreen::Leave() {
  if (IsChoosingSlot())
    CancelChoice();
  else
    Screen::Leave();
}

int SkillsScreen::LowestOrder() const {
  return IsChoosingSlot() ? Window::LowestOrder() : Screen::LowestOrder();
}

void SkillsScreen::AskToForget() {
  const auto forgetForVideo = [] {
    app::Session<shop::Advertisements>().returnSkillPoints.Show([] { Hero().ResetSkills(); });
  };
  // Points and gold are counted when the question opens, while the hero still has the skills that
  // the reset would take.
  const std::string gold = presentation::NumberFormatter::Format(Hero().GoldSpentOnSkills());
  const std::string question =
      engine::Translate("uilabel_skillsview_forget_question", Hero().PointsSpentOnSkills(), gold);
  Gui().ShowPopup<MessageWindow>(Message{.title = "uilabel_skillsview_forget",
                                         .description = question,
                                         .confirmButtonText = "uilabel_skillsview_forget",
                                         .cancelButtonText = "cancel",
                                         .onConfirm = forgetForVideo,
                                         .onCancel = [] {},
                                         .isDangerous = true});
}

// Equipping skills

void SkillsScreen::SetState(State newState) {
  state = newState;
  fader->SetActive(state == State::ChoosingSlot);
  dragged->Owner().SetActive(state == State::Dragging);
  // LowestOrder depends on `state`, so this only works after the assignment above.
  Owner().Need<engine::Canvas>().SetOrder(LowestOrder());
  Invalidate();
}

void SkillsScreen::ChooseSlot(const PickedSkill& skill) {
  moved = skill;
  SetState(State::ChoosingSlot);
  // Closes the details if the choice was started from there, as the player now has to reach the
  // slots.
  if (auto& details = Gui().GetWindow<SkillInfoWindow>(); details.IsOpen()) details.Close();
}

void SkillsScreen::CancelChoice() {
  SetState(State::Browsing);
}

void SkillsScreen::Press(const PickedSkill& pressed) {
  const bool isEmptySlot = pressed.id.empty();
  // The slot counts even if it is empty. Cards lie under the fader at this point, so the press is
  // expected to come from a slot.
  if (IsChoosingSlot()) return EquipMoved(pressed.slot);
  if (isEmptySlot) return Gui().Notify("uilabel_textnotification_freeskillslot", "info");
  Gui().ShowPopup<SkillInfoWindow>(pressed);
  Invalidate();  // the window may have been open for another skill, which is still highlighted
}

// A skill that already has a slot swaps with the one in the new slot, so no button stays empty.
void SkillsScreen::EquipMoved(int slot) {
  const bool isFromList = moved.slot == PickedSkill::list;
  // A skill picked from the list may be equipped already, so its slot is looked up. If it is in
  // slot 0 and goes to slot 2, the two slots swap. A negative index means that it has no slot, and
  // it replaces what is in slot 2. The lookup needs a learned skill.
  const int oldSlot = isFromList ? Hero().FindSkill(moved.id)->equippedIndex : moved.slot;
  const bool hadSlot = oldSlot >= 0;
  if (hadSlot)
    Hero().SwapSkills(oldSlot, slot);
  else
    Hero().EquipSkill(moved.id, slot);  // replaces the skill in this slot
  SetState(State::Browsing);
}

void SkillsScreen::BeginDrag(const PickedSkill& skill) {
  const bool isLearned = skill.slot != PickedSkill::list || Hero().HasSkill(skill.id);
  // Cards of skills that the hero hasn't learned can be pressed for their details, but not
  // dragged.
  if (IsChoosingSlot() || !isLearned) return;
  moved = skill;
  dragged->Show(skill.id);
  SetState(State::Dragging);
}

void SkillsScreen::Drag(engine::Vector2 pointer) {
  auto& icon = dragged->Owner().Need<engine::Element>();
  // The position is relative to the parent, so the pointer is converted into the parent's space,
  // not the icon's own. After a refused drag this only moves an inactive icon.
  icon.SetPosition(dragged->Owner().Parent()->Need<engine::Element>().ToLocal(pointer));
}

void SkillsScreen::EndDrag(const engine::Object* under) {
  if (state != State::Dragging) return;
  // The pointer may be over a part of the slot, such as its picture, so the slot is searched for
  // among the ancestors. A drop elsewhere leaves the equipment as it was.
  const SkillSlot* slot = under ? under->GetInAncestors<SkillSlot>() : nullptr;
  if (!slot) return SetState(State::Browsing);
  App::Service<presentation::SoundHandler>().RaiseEvent("Skill_OnEquip");  // presses already have a sound
  EquipMoved(slot->Index());
}

}  // namespace ui
