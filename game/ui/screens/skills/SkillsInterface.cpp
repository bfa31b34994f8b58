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
  Listen(tabs->OnTabSelected, [this] { Gui().ReportAction(app::actions::ElementChosen); });
}

void SkillsInterface::OnDisable() {
  PutDown();
}

// The skills of the selected element
std::vector<const config::PlayerSkillGroup*> SkillsInterface::Skills() const {
  return Stuff().PlayerAttacks.GetSkill(Hero().Class, tabs->SelectedAs<config::DamageType>());
}

void SkillsInterface::Refresh() {
  const model::Character& hero = Hero();
  points->SetText(engine::Translate("uilabel_skillsview_skillpointslabel", hero.SkillPoints.Value()));
  forget->SetDisabledReason(hero.Skills.empty() ? "refusal_nothinglearnt" : "");
  tabs->BlinkOthers(App::Service<app::Gates>().IsOpen(app::Gate::DoTabsBlink));
  const SkillInfoView& info = Gui().GetWindow<SkillInfoView>();
  const std::string openSkill = info.IsOpen() ? info.Skill() : "";
  ShowEach(card, Skills(), [&](SkillCardView& row, const config::PlayerSkillGroup* skill) {
    row.Show(*skill, openSkill == skill->GroupID());
  });
  for (auto& slot : slots) {
    const auto& skill = hero.EquipSkills.at(static_cast<size_t>(slot->Index())).Value();
    slot->Show(skill.get(), moved.has_value());
    slot->SetChosen(skill && skill->Id == openSkill);
  }
}

void SkillsInterface::Leave() {
  if (IsChoosingSlot())
    CancelChoice();
  else
    Screen::Leave();
}

int SkillsInterface::LowestOrder() const {
  return IsChoosingSlot() ? Window::LowestOrder() : Screen::LowestOrder();
}

void SkillsInterface::AskToForget() {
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

void SkillsInterface::ChooseSlot(const PickedSkill& skill) {
  moved = skill;
  fader->SetActive(true);
  Owner().Need<engine::Canvas>().SetOrder(LowestOrder());
  Invalidate();
}

void SkillsInterface::CancelChoice() {
  PutDown();
  Gui().ReportAction(app::actions::SlotChoiceCancelled);
}

void SkillsInterface::PutDown() {
  moved.reset();
  fader->SetActive(false);
  Owner().Need<engine::Canvas>().SetOrder(LowestOrder());
  dragged->Owner().SetActive(false);
  Invalidate();
}

void SkillsInterface::Press(const PickedSkill& skill) {
  if (IsChoosingSlot()) {
    Equip(*moved, skill.slot);
  } else if (!skill.id.empty()) {
    Gui().ShowPopup<SkillInfoView>(skill);
  } else {
    Gui().Notify(TextNotificationType::FreeSkillSlot);
  }
}

// A skill from another slot swaps places with the one in this slot. A skill from the list replaces it.
void SkillsInterface::Equip(const PickedSkill& skill, int slot) {
  if (skill.slot == PickedSkill::list)
    Hero().EquipSkill(skill.id, slot);
  else
    Hero().SwapSkills(skill.slot, slot);
  PutDown();
  Gui().ReportAction(app::actions::SlotChosen);
}

void SkillsInterface::BeginDrag(const PickedSkill& skill) {
  const bool isLearned = skill.slot != PickedSkill::list || Hero().IsSkillUnlock(skill.id);
  if (IsChoosingSlot() || !isLearned) return;
  moved = skill;
  dragged->Show(skill.id);
  dragged->Owner().SetActive(true);
  Invalidate();
}

void SkillsInterface::Drag(engine::Vector2 pointer) {
  auto& icon = dragged->Owner().Need<engine::Element>();
  icon.SetPosition(dragged->Owner().Parent()->Need<engine::Element>().ToLocal(pointer));
}

void SkillsInterface::EndDrag(const engine::Object* under) {
  if (IsChoosingSlot() || !moved) return;
  const SkillSlot* slot = under ? under->GetInAncestors<SkillSlot>() : nullptr;
  if (!slot) return PutDown();
  App::Service<presentation::SoundHandler>().RaiseEvent("Skill_OnEquip");  // presses already have a sound
  Equip(*moved, slot->Index());
}

}  // namespace ui
