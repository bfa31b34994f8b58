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
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "game/tutorial/Effects.h"
#include "game/tutorial/ExpectedEvents.h"
#include "game/tutorial/SavedProgress.h"
#include "game/ui/screens/results/RunScreens.h"
#include "game/ui/screens/skills/SkillInfoView.h"
#include "game/ui/screens/skills/SkillsInterface.h"
#include "game/ui/windows/GuiManager.h"

namespace tutorial {

using app::App;
using app::Gate;

Tutorial::Tutorial(app::Gates& gates, model::Data& data) : gates(gates), data(data) {
  for (const auto& [gate, range] : gateRanges) gates.SetLevel(gate, range.level);  // shown on locked buttons
}

// Events for the course

void Tutorial::AttachToCharacterSelection(ui::GuiManager& manager) {
  if (data.Player().Characters().empty()) Attach(manager);
}

void Tutorial::AttachToSession(ui::GuiManager& manager) {
  const bool hasTutorial = Attach(manager);
  if (!hasTutorial) return;
  app::Session<ui::RunScreens>().OnLevelReached = [this] { ReachLevel(); };
  manager.Listen(App::Game().Fight.OnEnded, [this](const config::DungeonLocation&, app::FightEnd end) {
    if (end == app::FightEnd::Won) course.Handle(events::FightWon);
  });
}

bool Tutorial::Attach(ui::GuiManager& manager) {
  if (App::StartOptions().StartsInFight() || !IsEnabled.Get()) return false;
  gui = manager;
  manager.Listen(manager.OnWindow, [this](std::string_view name, bool opens) {
    if (opens)
      HandleWindowOpened(name);
    else
      HandleWindowClosed(name);
  });
  manager.Listen(manager.OnAction, [this](std::string_view action) { HandleAction(action); });
  engine::Instantiate(App::Service<assets::ResourceManager>().Load("Prefabs/UI/TutorialCanvas"), &manager.Owner());
  OpenGates();
  return true;
}

void Tutorial::HandleWindowOpened(std::string_view name) {
  const bool isHandled = course.HandleWindowOpened(name);
  if (!isHandled) ReportIfUnexpected(name);
}

void Tutorial::HandleWindowClosed(std::string_view name) {
  // A skill's window also closes when the player goes on to choose a slot for the skill. For the lesson, that isn't a
  // way back but a way forward.
  const bool choosesSlot = name == "SkillInfo" && gui->GetWindow<ui::SkillsInterface>().IsChoosingSlot();
  if (choosesSlot)
    course.Handle(app::actions::SlotChoiceStarted);
  else
    course.HandleWindowClosed(name);
}

void Tutorial::HandleAction(std::string_view action) {
  const bool isHandled = course.Handle(action);
  if (!isHandled) ReportIfUnexpected(action);
}

void Tutorial::OnControlPressed() {
  course.Handle(events::Pressed);
}

void Tutorial::ReachLevel() {
  // Crafting costs more at a higher level. If the lesson has given the player the materials for the old level, they
  // aren't enough any more.
  if (CurrentStep().effect == Effect::GiveCraftingMaterials) Apply(Effect::GiveCraftingMaterials);
  course.ReachLevel();
}

void Tutorial::ReportIfUnexpected(std::string_view event) {
  if (hasReportedUnexpected || IsExpected(event, CurrentStep())) return;
  hasReportedUnexpected = true;
  data.Context().analytics.ReportEvent("tutorial_error", {{"state", CurrentStep().id.name}, {"event", event}});
}

// Going into battle

bool Tutorial::TryGoToBattle() {
  const bool isHallLocked = !gates.IsOpen(Gate::IsMainMenuAvailable);
  if (isHallLocked) GoToBattle();
  return isHallLocked;
}

void Tutorial::GoToBattle() {
  gui->CloseAll();
  App::FSM().Event(app::events::GoIntoBattle);
}

// What the course asks about the player

int Tutorial::Level() const {
  return data.Hero().Level();
}

bool Tutorial::Check(Condition condition) const {
  if (condition == Condition::Always) return true;  // even if there is no hero yet

  model::Character& hero = data.Hero();
  const auto canLearn = [&](auto skill) { return hero.CanUnlockSkill(skill); };
  const auto canUpgrade = [&](auto skill) { return hero.IsSkillUpgradeAllowed(skill); };
  const auto first = [&] { return gui->GetWindow<ui::SkillsInterface>().FirstSkill().GroupID(); };
  const auto shown = [&] { return gui->GetWindow<ui::SkillInfoView>().Skill(); };
  const bool hasEquippedAll = std::ranges::all_of(hero.Skills, [](const auto& skill) { return skill->IsEquipped(); });

  const model::Socket& socket = hero.Equipment.At(config::GearTypeEnum::Weapon).Sockets.front();
  const bool hasGem = socket.SocketedStone.Value() != nullptr;

  switch (condition) {
    case Condition::CanLearnFirst:
      return canLearn(first());
    case Condition::CannotLearnFirst:
      return !canLearn(first());
    case Condition::CanUpgradeFirst:
      return canUpgrade(first());
    case Condition::CannotUpgradeFirst:
      return !canUpgrade(first());
    case Condition::CanLearnShown:
      return canLearn(shown());
    case Condition::CannotLearnShown:
      return !canLearn(shown());
    case Condition::HasUnequippedSkill:
      return !hasEquippedAll;
    case Condition::HasEquippedAllSkills:
      return hasEquippedAll;
    case Condition::HasUpgradedSkill:
      return hero.HasAnyUpgradedSkill();
    case Condition::IsSocketLocked:
      return !hasGem && !socket.WasUnlocked;
    case Condition::IsSocketEmpty:
      return !hasGem && socket.WasUnlocked;
    case Condition::HasGemInSocket:
      return hasGem;
    case Condition::Always:
      break;
  }
  return true;
}

std::string Tutorial::CurrentScreen() const {
  if (const ui::Window* top = gui->Top()) return std::string(top->WindowName());
  return App::FSM().StateName() == app::states::Game ? "Ingame" : "";
}

StepId Tutorial::SavedStep() const {
  return LoadStep(data, steps);
}

// What happens when a step begins

void Tutorial::Prepare(const Step& step) {
  ReportBeginning(step);
  hasReportedUnexpected = false;
  OpenGates();
  if (step.effect != Effect::None) Apply(step.effect);  // the first steps have none, because there is no hero yet
}

void Tutorial::SaveAndShow(const Step& step) {
  if (step.resumeAt) SaveStep(*step.resumeAt, data, steps);
  OnStep.RaiseSafely();
}

void Tutorial::ShowLevelUp() {
  app::Session<ui::RunScreens>().ShowPopupLevelUp();
}

void Tutorial::ReportBeginning(const Step& step) {
  const online::Analytics& analytics = data.Context().analytics;
  analytics.ReportEvent("tutorial_change_state", {{"to_state", step.id.name}});
  analytics.ReportEvent("fsm_enter_state", {{"new_state_id", step.id.name},
                                            {"new_state_numeric_id", step.id.number},
                                            {"previous_state_id", previousStep},
                                            {"state_machine_name", "TutorialFSM"}});
  previousStep = step.id.name;
}

void Tutorial::OpenGates() {
  const Step& step = CurrentStep();
  for (const auto& [gate, range] : gateRanges) {
    const bool isReached = range.Has(course.Progress());
    if (gate == Gate::IsCanDeath)  // later, the hero can always die
      gates.Set(gate, isReached || step.canDie || step.WaitsForLevel());
    else if (gate == Gate::CanShowSpecialOffer)  // would disturb a lesson
      gates.Set(gate, isReached && step.WaitsForLevel());
    else
      gates.Set(gate, isReached);
  }
  // The report of offline progress would disturb a lesson, too.
  gates.Set(Gate::CanContinueWithOfflineResult, step.WaitsForLevel());
}

}  // namespace tutorial
