#include "game/tutorial/Tutorial.h"

#include <algorithm>

#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/app/Told.h"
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
  for (const auto& [gate, opening] : openings) gates.SetLevel(gate, opening.level);
}

// Incoming events

void Tutorial::FollowChoice(ui::GuiManager& choice) {
  if (data.Player().Characters().empty()) Follow(choice);
}

void Tutorial::FollowSession(ui::GuiManager& session) {
  Follow(session);
  if (!gui) return;
  app::Session<ui::RunScreens>().OnLevelReached = [this] { course.ReachLevel(); };
  session.Listen(App::Game().Fight.OnEnded, [this](const config::DungeonLocation&, app::FightEnd end) {
    if (end == app::FightEnd::Won) course.Hear("fight won");
  });
}

void Tutorial::Follow(ui::GuiManager& shown) {
  if (App::Start().IsStraightIn() || !IsWanted.Get()) return;
  gui = shown;
  shown.Listen(shown.OnWindow, [this](std::string_view name, bool opens) { HearOfWindow(name, opens); });
  shown.Listen(shown.OnTold, [this](std::string_view what) {
    const bool isExpected = course.Hear(what) || what == app::told::NothingFromAway;  // sent on every visit to the hall
    Report(isExpected, what);
  });
  engine::Instantiate(App::Service<assets::ResourceManager>().Load("Prefabs/UI/TutorialCanvas"), &shown.Owner());
  SetGates();
}

void Tutorial::HearOfWindow(std::string_view name, bool opens) {
  // The privacy notice opens on its own, so it's never unexpected.
  if (opens) return Report(course.HearOfWindow(name) || name == "GDPRWindow", name);
  // The skill's window also closes when the player goes on to choose a slot for it.
  const bool choosesSlot = name == "SkillInfo" && gui->Screen<ui::SkillsInterface>().IsChoosingSlot();
  if (choosesSlot)
    course.Hear(app::told::SlotWanted);
  else
    course.HearOfClosing(name);
}

void Tutorial::Press() {
  course.Hear(pressed);
}

// Reports at most once per step.
void Tutorial::Report(bool isExpected, std::string_view event) {
  if (isExpected || std::exchange(hasReported, true)) return;
  data.Context().analytics.Did("tutorial_error", {{"state", Now().name}, {"event", std::string(event)}});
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

bool Tutorial::Is(Fact fact) const {
  if (fact == Fact::Always) return true;
  model::Character& hero = data.Hero();
  const auto first = [&] { return gui->Screen<ui::SkillsInterface>().FirstSkill().GroupID(); };
  const auto shown = [&] { return gui->Screen<ui::SkillInfoView>().Skill(); };
  const bool takesAll = std::ranges::all_of(hero.Skills, [](const auto& skill) { return skill->IsEquipped(); });
  const model::Socket& socket = hero.Equipment.At(config::GearTypeEnum::Weapon).Sockets.front();
  switch (fact) {
    case Fact::Always:
      return true;
    case Fact::CanLearnFirst:
      return hero.CanUnlockSkill(first());
    case Fact::CanLearnShown:
      return hero.CanUnlockSkill(shown());
    case Fact::CanImproveFirst:
      return hero.IsSkillUpgradeAllowed(first());
    case Fact::HasLearnt:
      return !takesAll;
    case Fact::TakesAll:
      return takesAll;
    case Fact::HasImproved:
      return hero.HasAnyUpgradedSkill();
    case Fact::HasOpenSocket:
      return socket.WasUnlocked;
    case Fact::HasGemInSocket:
      return socket.SocketedStone.Value() != nullptr;
  }
  return false;
}

std::string Tutorial::Where() const {
  if (const ui::Window* top = gui->Top()) return std::string(top->WindowName());
  return App::FSM().StateName() == app::states::Game ? "Ingame" : "";
}

const Step* Tutorial::Find(std::string_view name) const {
  const auto found = std::ranges::find(steps, name, &Step::name);
  return found == steps.end() ? nullptr : &*found;
}

// The later of the hero's and the account's progress: a lesson learnt with one hero counts for all.
std::string Tutorial::Stage() const {
  const Step* latest = Find("Loading.AwaitingLevel2");
  for (const std::string& name : {data.Player().Record().TutorialStageGlobal, data.Hero().Record().TutorialStage}) {
    const Step* step = Find(name);
    if (!step && !name.empty()) LOG_ERROR("Unknown tutorial step \"{}\" in the save", name);
    if (step && step->id >= latest->id) latest = step;
  }
  return latest->name == "TutorialEnded" ? "AwaitingOfflineResult" : latest->name;
}

// Effects of a step

void Tutorial::Begin(const Step& step) {
  hasReported = false;
  const online::Analytics& analytics = data.Context().analytics;
  analytics.Did("tutorial_change_state", {{"to_state", step.name}});
  analytics.Did("fsm_enter_state", {{"new_state_id", step.name},
                                    {"new_state_numeric_id", step.id},
                                    {"previous_state_id", std::exchange(reported, step.name)},
                                    {"state_machine_name", "TutorialFSM"}});
  SetGates();
  if (step.gift != Gift::None) Give(step.gift);
  if (&step != &Now()) return;  // the gift has already moved the course on
  Save(step);
  OnStep.RaiseEach();
}

// Call this after the step's gift, so that both are saved together.
void Tutorial::Save(const Step& step) {
  if (step.saved.empty()) return;
  const auto idOf = [](const Step* found) { return found ? found->id : 0; };
  std::string& ofAll = data.Player().Record().TutorialStageGlobal;
  if (idOf(Find(ofAll)) < idOf(Find(step.savedForAll))) ofAll = step.savedForAll;
  data.Context().Changed();
  data.Context().analytics.Did("tutorial_save_state", {{"state", step.saved}});
  std::string& own = data.Hero().Record().TutorialStage;
  if (std::exchange(own, step.saved) != step.saved) data.ForceSave();
}

void Tutorial::ShowLevelUp() {
  app::Session<ui::RunScreens>().ShowPopupLevelUp();
}

void Tutorial::SetGates() {
  const bool waits = Now().kind == Kind::Waits;
  for (const auto& [gate, opening] : openings) {
    bool isOpen = opening.Has(course.Id());
    if (gate == Gate::IsCanDeath) isOpen |= Now().isDeadly;
    if (gate == Gate::CanShowSpecialOffer) isOpen &= waits;
    gates.Open(gate, isOpen);
  }
  gates.Open(Gate::CanContinueWithOfflineResult, waits);
}

}  // namespace tutorial
