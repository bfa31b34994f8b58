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

// Events for the course

void Tutorial::AttachToCharacterSelection(ui::GuiManager& manager) {
  if (data.Player().Characters().empty()) Attach(manager);
}

void Tutorial::AttachToSession(ui::GuiManager& manager) {
  const bool hasTutorial = Attach(manager);
  if (!hasTutorial) return;
  app::Session<ui::RunScreens>().OnLevelReached = [this] { ReachLevel(); };
  manager.Listen(App::Game().Fight.OnEnded, [this](const config::DungeonLocation&, app::FightEnd end) {
    if (end == app::FightEnd::Won) course.Handle("fight won");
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
  const bool isExpected = course.HandleWindowOpened(name);
  const bool mayAlwaysOpen = name == "GDPRWindow";  // the privacy notice opens on its own
  if (!isExpected && !mayAlwaysOpen) ReportUnexpected(name);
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
  const bool isExpected = course.Handle(action);
  const bool mayAlwaysHappen = action == app::actions::NoOfflineProgress;  // sent on every visit to the hall
  if (!isExpected && !mayAlwaysHappen) ReportUnexpected(action);
}

void Tutorial::OnControlPressed() {
  course.Handle(events::pressed);
}

void Tutorial::ReachLevel() {
  // Crafting costs more at a higher level. If the lesson has given the player the materials for the old level, they
  // aren't enough any more.
  if (CurrentStep().gift == Gift::Crafting) Give(Gift::Crafting);
  course.ReachLevel();
}

void Tutorial::ReportUnexpected(std::string_view event) {
  if (hasReportedUnexpected) return;
  hasReportedUnexpected = true;
  data.Context().analytics.ReportEvent("tutorial_error", {{"state", CurrentStep().name}, {"event", event}});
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

// Answers for the course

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

// One step is saved for this hero, and another one for all heroes of the account. The one that is further ahead counts,
// because the player needn't learn anything twice.
std::string Tutorial::SavedStep() const {
  const std::string& heroStage = data.Hero().Record().TutorialStage;
  const std::string& accountStage = data.Player().Record().TutorialStageGlobal;

  const Step* furthest = Find("Loading.AwaitingLevel2");  // if nothing has been saved yet
  for (const std::string& name : {accountStage, heroStage}) {
    const Step* step = Find(name);
    if (!step && !name.empty()) LOG_ERROR("Unknown tutorial step \"{}\" in the save", name);
    if (step && step->id >= furthest->id) furthest = step;
  }
  // The last step can't be resumed directly. This one lets the player read the report of their offline progress, and
  // then leads there.
  if (furthest->name == "TutorialEnded") return "AwaitingOfflineResult";
  return std::string(furthest->name);
}

const Step* Tutorial::Find(std::string_view name) const {
  const auto found = std::ranges::find(steps, name, &Step::name);
  return found == steps.end() ? nullptr : &*found;
}

int Tutorial::IdOf(std::string_view name) const {
  const Step* step = Find(name);
  return step ? step->id : 0;
}

// Effects of a new step

void Tutorial::OpenGatesAndGive(const Step& step) {
  ReportBeginning(step);
  hasReportedUnexpected = false;
  OpenGates();
  if (step.gift != Gift::None) Give(step.gift);
}

void Tutorial::SaveAndShow(const Step& step) {
  if (!step.resumeAt.empty()) Save(step);
  OnStep.RaiseSafely();
}

void Tutorial::ReportBeginning(const Step& step) {
  const online::Analytics& analytics = data.Context().analytics;
  analytics.ReportEvent("tutorial_change_state", {{"to_state", step.name}});
  analytics.ReportEvent("fsm_enter_state", {{"new_state_id", step.name},
                                            {"new_state_numeric_id", step.id},
                                            {"previous_state_id", previousStep},
                                            {"state_machine_name", "TutorialFSM"}});
  previousStep = step.name;
}

void Tutorial::Save(const Step& step) {
  if (step.countsForAllHeroes) {
    std::string& accountStage = data.Player().Record().TutorialStageGlobal;
    const bool isAnotherHeroAhead = IdOf(accountStage) >= IdOf(step.resumeAt);
    if (!isAnotherHeroAhead) accountStage = step.resumeAt;
  }
  data.Context().MarkChanged();
  data.Context().analytics.ReportEvent("tutorial_save_state", {{"state", step.resumeAt}});

  // Progress of this hero is too important to wait for the next regular save.
  std::string& heroStage = data.Hero().Record().TutorialStage;
  const bool hasProgressed = heroStage != step.resumeAt;
  if (hasProgressed) {
    heroStage = step.resumeAt;
    data.ForceSave();
  }
}

void Tutorial::ShowLevelUp() {
  app::Session<ui::RunScreens>().ShowPopupLevelUp();
}

void Tutorial::OpenGates() {
  for (const auto& [gate, range] : gateRanges) gates.Set(gate, ShouldBeOpen(gate, range));
  // The report of offline progress would disturb a lesson.
  gates.Set(Gate::CanContinueWithOfflineResult, CurrentStep().kind == Kind::Waits);
}

bool Tutorial::ShouldBeOpen(Gate gate, const GateRange& range) const {
  const Step& step = CurrentStep();
  const bool isInRange = range.Has(course.Progress());
  // Until the gate opens for good, the hero can only die in some of the steps.
  if (gate == Gate::IsCanDeath) return isInRange || step.canDie;
  // An offer would disturb a lesson.
  if (gate == Gate::CanShowSpecialOffer) return isInRange && step.kind == Kind::Waits;
  return isInRange;
}

}  // namespace tutorial
