/*
 * Runs a screen where the player looks through skills by element, opens their details and puts
 * them into slots. Input moves it between browsing, dragging and choosing a slot, and SetState
 * brings the fader, the dragged icon and the canvas order into line with the new state. ChooseSlot
 * and BeginDrag store the skill on its way in `moved`, and EquipMoved uses it once the slot is
 * known, then returns to browsing. Refresh redraws the cards and slots from the hero's data.
 */
#include "game/ui/screens/skills/SkillsInterface.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Canvas.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/shop/Advertisements.h"
#include "game/ui/common/Hero.h"
#include "game/ui/common/Stuff.h"
#include "game/ui/common/VideoButton.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/screens/skills/SkillInfoView.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindowView.h"
#include "game/ui/windows/TextNotification.h"

namespace ui {

using app::App;

void SkillsInterface::Describe(engine::Description<SkillsInterface>& d) {
  FIELDS(points, tabs, forget, card, slots, fader, dragged);
  OPERATIONS(CancelChoice, AskToForget);
}

void SkillsInterface::OnCreate() {
  RefreshOn(Hero().OnSkillsChanged);
  RefreshOn(Hero().OnLevelChanged);
  RefreshOn(Hero().SkillPoints.OnChange);
  RefreshOn(Gui().OnWindow);  // the skill whose details are open is highlighted
  RefreshOn(tabs->OnTabSelected);
  RefreshOn(App::Service<app::Gates>().OnChanged);
  Listen(tabs->OnTabSelected, [this] { Gui().ReportAction(app::actions::TabChosen); });
}

// Ends an unfinished drag or choice, so the screen doesn't come back with the fader or the dragged
// icon still on.
void SkillsInterface::OnDisable() {
  SetState(State::Browsing);
}

// The skills of the selected element
std::vector<const config::PlayerSkillGroup*> SkillsInterface::Skills() const {
  return Stuff().PlayerAttacks.GetSkills(Hero().Class, tabs->SelectedAs<config::DamageType>());
}

void SkillsInterface::Refresh() {
  const model::Character& hero = Hero();
  points->SetText(engine::Translate("uilabel_skillsview_skillpointslabel", hero.SkillPoints.Value()));
  forget->Show(app::Session<shop::Advertisements>().ReturnSkillPoints, engine::Translate("uilabel_skillsview_forget"),
               hero.Skills.empty() ? "refusal_nothinglearnt" : "");
  tabs->BlinkOthers(App::Service<app::Gates>().IsOpen(app::Gate::DoTabsBlink));
  const SkillInfoView& info = Gui().GetWindow<SkillInfoView>();
  // Stays empty while the details are closed, so that no card or slot is highlighted.
  const std::string openSkill = info.IsOpen() ? info.Skill() : "";
  ShowEach(card, Skills(), [&](SkillCardView& row, const config::PlayerSkillGroup* skill) {
    row.Show(*skill, openSkill == skill->GroupID());
  });
  for (auto& slot : slots) {
    // A slot's place among its siblings is its index in EquipSkills, so the order of the slot
    // objects in the scene matters, and each needs an entry there.
    const auto& skill = hero.EquipSkills.at(static_cast<size_t>(slot->Index())).Value();
    const bool isOffered = state != State::Browsing;
    slot->Show(skill.get(), isOffered);
    slot->SetChosen(skill && skill->Id == openSkill);
  }
}

void SkillsInterface::Leave() {
  if (IsChoosingSlot())
    CancelChoice();
  else
    Screen::Leave();
}

// While a slot is being chosen, this bypasses the order of a screen and takes that of a plain
// window.
int SkillsInterface::LowestOrder() const {
  return IsChoosingSlot() ? Window::LowestOrder() : Screen::LowestOrder();
}

void SkillsInterface::AskToForget() {
  // Confirming only starts the advertisement, which gets the reset as a callback. Neither lambda
  // captures the screen, so they don't depend on its lifetime.
  const auto forgetForVideo = [] {
    app::Session<shop::Advertisements>().ReturnSkillPoints.Show([] { Hero().ResetSkills(); });
  };
  Gui().ShowPopup<MessageWindowView>(MessageWindow{.Title = "uilabel_skillsview_forget",
                                                   .Description = "uilabel_skillsview_forget_question",
                                                   .ConfirmButtonText = "uilabel_skillsview_forget",
                                                   .CancelButtonText = "cancel",
                                                   .OnConfirm = forgetForVideo,
                                                   .OnCancel = [] {},
                                                   .isDangerous = true});
}

// Equipping skills

void SkillsInterface::SetState(State newState) {
  state = newState;
  fader->SetActive(state == State::ChoosingSlot);
  dragged->Owner().SetActive(state == State::Dragging);
  // LowestOrder asks IsChoosingSlot, which reads the fader, so the fader has to be switched first.
  // Otherwise the canvas would get the order of the previous state.
  Owner().Need<engine::Canvas>().SetOrder(LowestOrder());
  Invalidate();
}

void SkillsInterface::ChooseSlot(const PickedSkill& skill) {
  moved = skill;
  SetState(State::ChoosingSlot);
}

void SkillsInterface::CancelChoice() {
  SetState(State::Browsing);
  Gui().ReportAction(app::actions::SlotChoiceCancelled);
}

void SkillsInterface::Press(const PickedSkill& pressed) {
  const bool isEmptySlot = pressed.id.empty();
  // Tested before the empty slot, because an empty slot is a valid choice here and should get the
  // skill, not the notification.
  if (IsChoosingSlot()) return EquipMoved(pressed.slot);
  if (isEmptySlot) return Gui().Notify(TextNotificationType::FreeSkillSlot);
  Gui().ShowPopup<SkillInfoView>(pressed);
  Invalidate();  // the window may have been open for another skill, which is still highlighted
}

void SkillsInterface::EquipMoved(int slot) {
  if (moved.slot == PickedSkill::list)
    Hero().EquipSkill(moved.id, slot);  // replaces the skill in this slot
  else
    Hero().SwapSkills(moved.slot, slot);
  SetState(State::Browsing);
  Gui().ReportAction(app::actions::SlotChosen);
}

void SkillsInterface::BeginDrag(const PickedSkill& skill) {
  const bool isLearned = skill.slot != PickedSkill::list || Hero().HasSkill(skill.id);
  // A drag during the choice of a slot would overwrite `moved`, the skill that is waiting for its
  // slot. Skills that come from a slot count as learned without a lookup.
  if (IsChoosingSlot() || !isLearned) return;
  moved = skill;
  dragged->Show(skill.id);
  SetState(State::Dragging);
}

void SkillsInterface::Drag(engine::Vector2 pointer) {
  auto& icon = dragged->Owner().Need<engine::Element>();
  icon.SetPosition(dragged->Owner().Parent()->Need<engine::Element>().ToLocal(pointer));
}

void SkillsInterface::EndDrag(const engine::Object* under) {
  // BeginDrag may have refused the drag, and then `moved` isn't meant for this drop.
  if (state != State::Dragging) return;
  const SkillSlot* slot = under ? under->GetInAncestors<SkillSlot>() : nullptr;
  if (!slot) return SetState(State::Browsing);
  App::Service<presentation::SoundHandler>().RaiseEvent("Skill_OnEquip");  // presses already have a sound
  EquipMoved(slot->Index());
}

}  // namespace ui
