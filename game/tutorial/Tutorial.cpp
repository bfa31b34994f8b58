#include "game/tutorial/Tutorial.h"

#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/app/States.h"
#include "game/assets/Templates.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/tutorial/Effects.h"
#include "game/tutorial/SavedProgress.h"
#include "game/ui/windows/GuiManager.h"
#include "game/world/items/InteractiveRoomItem.h"

namespace tutorial {

using app::App;

Tutorial::Tutorial(app::Gates& gates, model::SavedGame& savedGame) : gates(gates), savedGame(savedGame) {
  SetLevels(gates, steps);  // shown on locked buttons
}

// Listening to the game

static bool IsTutorialOn() {
  return Tutorial::isEnabled.Get() && !App::StartOptions().StartsInFight();
}

void Tutorial::AttachToCharacterSelection(ui::GuiManager& manager) {
  const bool isNewPlayer = savedGame.Account().Heroes().empty();
  if (isNewPlayer && IsTutorialOn()) Attach(manager);
}

void Tutorial::AttachToSession(ui::GuiManager& manager) {
  if (!IsTutorialOn()) return;
  course.ResumeAfterLoading(LoadStep(savedGame));  // no effect on new players, who have already begun
  Attach(manager);
  // Crafting costs more at a higher level. If the lesson has given the player the materials for the old level, they
  // aren't enough any more.
  manager.Listen(savedGame.Hero().onLevelChanged, [this] {
    if (CurrentStep().effect == Effect::GiveCraftingMaterials) Apply(Effect::GiveCraftingMaterials);
  });
  // By now, the hero has the reward, and the result has replaced the run.
  manager.Listen(App::Game().fight.onEnded, [this](app::FightEnd end) {
    if (end == app::FightEnd::Won) course.Handle(events::FightWon);
  });
  manager.Listen(app::Session<world::RoomItemEvents>().onOpened, [this](const world::RoomItem& item) {
    if (dynamic_cast<const world::InteractiveRoomItem*>(&item)) course.Handle(events::ObjectUsed);
  });
}

void Tutorial::Attach(ui::GuiManager& manager) {
  gui = manager;
  manager.Listen(manager.onWindow, [this](std::string_view name, bool opens) {
    if (opens)
      course.Handle(events::Opened(name));
    else
      course.HandleWindowClosed(name);
  });
  manager.Listen(manager.onAction, [this](std::string_view action) { course.Handle(action); });
  engine::Instantiate(App::Service<assets::Templates>().Load("Prefabs/UI/TutorialCanvas"), &manager.Owner());
  SetGates(gates, CurrentStep(), course.Progress());
}

void Tutorial::OnControlPressed() {
  course.Handle(events::Pressed);
}

// What the course needs

int Tutorial::SeenLevel() const {
  return savedGame.Hero().Level() - savedGame.Hero().UnseenLevels();
}

std::string Tutorial::CurrentScreen() const {
  if (const ui::Window* top = gui->Top()) return std::string(top->WindowName());
  return App::FSM().CurrentState() == app::State::Game ? "Ingame" : "";
}

void Tutorial::BeginStep(const Step& step) {
  ReportBeginning(step);
  SetGates(gates, step, course.Progress());

  if (step.effect != Effect::None) Apply(step.effect);  // the first steps have none, because there is no hero yet
  if (step.resumeAt) SaveStep(FindStep(*step.resumeAt, steps), savedGame);
  onStep.RaiseSafely();
}

void Tutorial::ReportBeginning(const Step& step) {
  const online::Analytics& analytics = savedGame.Context().analytics;
  analytics.ReportEvent("tutorial_change_state", {{"to_state", step.id.name}});
  analytics.ReportEvent("fsm_enter_state", {{"new_state_id", step.id.name},
                                            {"new_state_numeric_id", step.id.number},
                                            {"previous_state_id", previousStep},
                                            {"state_machine_name", "TutorialFSM"}});
  previousStep = step.id.name;
}

}  // namespace tutorial
