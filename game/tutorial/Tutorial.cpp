#include "game/tutorial/Tutorial.h"

#include <algorithm>

#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/PlayerActions.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/assets/ResourceManager.h"
#include "game/config/GearType.h"
#include "game/foundation/Log.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/model/save/Save.h"
#include "game/tutorial/Gifts.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/skills/SkillInfoView.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

using app::App;
using app::Gate;

Tutorial::Tutorial(app::Gates& gates, model::Data& data) : gates(gates), data(data) {
  for (const auto& [gate, range] : gateRanges) gates.SetLevel(gate, range.level);
}

// Incoming events

void Tutorial::AttachToCharacterSelection(ui::GuiManager& manager) {
  if (data.Player().Characters().empty()) Attach(manager);
}

void Tutorial::AttachToSession(ui::GuiManager& manager) {
  Attach(manager);
  if (!gui) return;
  app::Session<ui::RunScreens>().OnLevelReached = [this] { ReachLevel(); };
  manager.Listen(App::Game().Fight.OnEnded, [this](const config::DungeonLocation&, app::FightEnd end) {
    if (end == app::FightEnd::Won) course.Handle("fight won");
  });
}

void Tutorial::Attach(ui::GuiManager& manager) {
  if (App::StartOptions().StartsInFight() || !IsEnabled.Get()) return;
  gui = manager;
  manager.Listen(manager.OnWindow, [this](std::string_view name, bool opens) { HandleWindow(name, opens); });
  manager.Listen(manager.OnAction, [this](std::string_view action) {
    const bool isExpected = course.Handle(action);
    // `NoOfflineProgress` is sent on every visit to the hall, so it's never unexpected.
    Report(isExpected || action == app::actions::NoOfflineProgress, action);
  });
  engine::Instantiate(App::Service<assets::ResourceManager>().Load("Prefabs/UI/TutorialCanvas"), &manager.Owner());
  SetGates();
}

// Crafting costs more at a higher level.
void Tutorial::ReachLevel() {
  if (CurrentStep().gift == Gift::Crafting) Give(Gift::Crafting);
  course.ReachLevel();
}

void Tutorial::HandleWindow(std::string_view name, bool opens) {
  // The privacy notice opens on its own, so it's never unexpected.
  if (opens) return Report(course.HandleWindowOpened(name) || name == "GDPRWindow", name);
  // The skill's window also closes when the player goes on to choose a slot for it.
  const bool choosesSlot = name == "SkillInfo" && gui->GetWindow<ui::SkillsInterface>().IsChoosingSlot();
  if (choosesSlot)
    course.Handle(app::actions::SlotChoiceStarted);
  else
    course.HandleWindowClosed(name);
}

void Tutorial::OnControlPressed() {
  course.Handle(events::pressed);
}

// Reports at most once per step.
void Tutorial::Report(bool isExpected, std::string_view event) {
  if (isExpected || std::exchange(hasReported, true)) return;
  data.Context().analytics.ReportEvent("tutorial_error",
                                       {{"state", CurrentStep().name}, {"event", std::string(event)}});
}

bool Tutorial::TryGoToBattle() {
  const bool mustGo = !gates.IsOpen(Gate::IsMainMenuAvailable);
  if (mustGo) GoToBattle();
  return mustGo;
}

void Tutorial::GoToBattle() {
  gui->CloseAll();
  App::FSM().Event(app::events::GoIntoBattle);
}

// Queries of the course

int Tutorial::Level() const {
  return data.Hero().Level();
}

bool Tutorial::Check(Condition condition) const {
  if (condition == Condition::Always) return true;  // even if there is no hero yet
  model::Character& hero = data.Hero();
  const auto firstSkill = [&] { return gui->GetWindow<ui::SkillsInterface>().FirstSkill().GroupID(); };
  const auto shownSkill = [&] { return gui->GetWindow<ui::SkillInfoView>().Skill(); };
  const bool hasEquippedAll = std::ranges::all_of(hero.Skills, [](const auto& skill) { return skill->IsEquipped(); });
  const model::Socket& socket = hero.Equipment.At(config::GearTypeEnum::Weapon).Sockets.front();
  switch (condition) {
    case Condition::Always:
      return true;
    case Condition::CanLearnFirst:
      return hero.CanUnlockSkill(firstSkill());
    case Condition::CanLearnShown:
      return hero.CanUnlockSkill(shownSkill());
    case Condition::CanUpgradeFirst:
      return hero.IsSkillUpgradeAllowed(firstSkill());
    case Condition::HasUnequippedSkill:
      return !hasEquippedAll;
    case Condition::HasEquippedAllSkills:
      return hasEquippedAll;
    case Condition::HasUpgradedSkill:
      return hero.HasAnyUpgradedSkill();
    case Condition::HasOpenSocket:
      return socket.WasUnlocked;
    case Condition::HasGemInSocket:
      return socket.SocketedStone.Value() != nullptr;
  }
  return false;
}

std::string Tutorial::CurrentScreen() const {
  if (const ui::Window* top = gui->Top()) return std::string(top->WindowName());
  return App::FSM().StateName() == app::states::Game ? "Ingame" : "";
}

const Step* Tutorial::Find(std::string_view name) const {
  const auto found = std::ranges::find(steps, name, &Step::name);
  return found == steps.end() ? nullptr : &*found;
}

// The later of the hero's and the account's progress: a lesson learned with one hero counts for all.
std::string Tutorial::SavedStep() const {
  const Step* latest = Find("Loading.AwaitingLevel2");
  for (const std::string& name : {data.Player().Record().TutorialStageGlobal, data.Hero().Record().TutorialStage}) {
    const Step* step = Find(name);
    if (!step && !name.empty()) LOG_ERROR("Unknown tutorial step \"{}\" in the save", name);
    if (step && step->id >= latest->id) latest = step;
  }
  // First wait until the player has read the report of their offline progress.
  return latest->name == "TutorialEnded" ? "AwaitingOfflineResult" : latest->name;
}

// Effects of a step

void Tutorial::Begin(const Step& step) {
  hasReported = false;
  const online::Analytics& analytics = data.Context().analytics;
  analytics.ReportEvent("tutorial_change_state", {{"to_state", step.name}});
  analytics.ReportEvent("fsm_enter_state", {{"new_state_id", step.name},
                                            {"new_state_numeric_id", step.id},
                                            {"previous_state_id", std::exchange(previousStep, step.name)},
                                            {"state_machine_name", "TutorialFSM"}});
  SetGates();
  if (step.gift != Gift::None) Give(step.gift);
  if (&step != &CurrentStep()) return;  // the gift has already moved the course on
  Save(step);
  OnStep.RaiseSafely();
}

// Call this after the step's gift, so that both are saved together.
void Tutorial::Save(const Step& step) {
  if (step.saved.empty()) return;
  const auto idOf = [this](std::string_view name) {
    const Step* found = Find(name);
    return found ? found->id : 0;
  };
  std::string& accountStage = data.Player().Record().TutorialStageGlobal;
  if (idOf(accountStage) < idOf(step.savedForAll)) accountStage = step.savedForAll;
  data.Context().MarkChanged();
  data.Context().analytics.ReportEvent("tutorial_save_state", {{"state", step.saved}});
  std::string& heroStage = data.Hero().Record().TutorialStage;
  if (std::exchange(heroStage, step.saved) != step.saved) data.ForceSave();
}

void Tutorial::ShowLevelUp() {
  app::Session<ui::RunScreens>().ShowPopupLevelUp();
}

void Tutorial::SetGates() {
  const bool waits = CurrentStep().kind == Kind::Waits;
  for (const auto& [gate, range] : gateRanges) {
    bool isOpen = range.Has(course.Id());
    if (gate == Gate::IsCanDeath) isOpen |= CurrentStep().canDie;
    if (gate == Gate::CanShowSpecialOffer) isOpen &= waits;
    gates.Open(gate, isOpen);
  }
  gates.Open(Gate::CanContinueWithOfflineResult, waits);
}

}  // namespace tutorial
