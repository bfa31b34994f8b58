/*
 * Lists the points where the tutorial can begin, and jumps to one by rewriting the saved game and
 * restarting. From OnStart on, it also listens to windows, actions and tutorial steps, and keeps
 * the latest of them as lines of text for Show.
 */
#include "game/devtools/panels/TutorialPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/DeveloperGui.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/tutorial/SavedProgress.h"
#include "game/tutorial/StepIds.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/common/Tables.h"
#include "game/ui/windows/GuiManager.h"

namespace devtools {

using app::App;
using engine::DeveloperGui;

namespace {

namespace ids = tutorial::ids;

struct Beginning {
  tutorial::StepId step;
  int level;
};
// Each lesson is paired with the level a hero has on reaching it: the one that waits for level 2
// begins at level 1.
constexpr Beginning beginnings[] = {
    {ids::waitForLevel2, 1},       {ids::waitForLevel3, 2},        {ids::openGear, 3},
    {ids::waitForLevel5, 4},       {ids::waitForLevel6, 5},        {ids::questsStart.wait, 6},
    {ids::shopStart.wait, 7},      {ids::sharpeningStart.wait, 9}, {ids::recyclingStart.wait, 14},
    {ids::craftingStart.wait, 20}, {ids::mazeStart.wait, 24},      {ids::openGearToUnlock, 25},
    {ids::towerStart.wait, 29},    {ids::tutorialEnded, 30},
};

// Also sets the account's stage, because the later of the two counts.
void Load(tutorial::StepId step, int level) {
  model::Hero& hero = App::SavedGame().Hero();
  hero.Record().tutorialStage = App::SavedGame().Account().Record().tutorialStageGlobal = tutorial::NameInSave(step);
  // Levels are set through experience, so the level is first looked up in the levelling table.
  hero.OverrideExperience(static_cast<int>(ui::Tables().levelingExperience.At(level)));
  // The save must come before the restart, which makes a new SavedGame from the files; unsaved
  // changes would be lost.
  App::SavedGame().ForceSave();
  App::FSM().Event(app::Event::RestartGame);
}

}  // namespace

void TutorialPanel::OnStart() {
  DeveloperPanel::OnStart();
  auto& gui = app::Session<ui::GuiManager>();
  Listen(gui.onWindow, [this](std::string_view name, bool opens) {
    AddToHistory(fmt::format("{} {}", name, opens ? "opens" : "closes"));
  });
  Listen(gui.onAction, [this](std::string_view action) { AddToHistory(std::string(action)); });
  Listen(App::Service<tutorial::Tutorial>().onStep, [this] {
    const tutorial::Step& step = App::Service<tutorial::Tutorial>().CurrentStep();
    AddToHistory(fmt::format("-> {} {}", step.id.number, step.id.name));
  });
}

void TutorialPanel::AddToHistory(std::string entry) {
  constexpr size_t historyLength = 25;
  history.push_front(std::move(entry));
  // Runs after the new entry was added, so the 26th pushes out the oldest and 25 remain.
  if (history.size() > historyLength) history.pop_back();
}

void TutorialPanel::Show() {
  // The hero of such a game is never saved.
  if (App::StartOptions().StartsInFight()) return DeveloperGui::Text("A game started in a fight has no tutorial.");
  DeveloperGui::Toggle("Load with custom level:", isCustomLevel);
  DeveloperGui::SameLine();
  DeveloperGui::Field("##level", customLevel);
  // Corrects whatever was typed before it can be used: 0 becomes 1, and 99 becomes 50.
  customLevel = std::clamp(customLevel, 1, 50);
  for (const auto& [step, level] : beginnings) {
    // All these buttons are called "Load", so the address of the step in the constant table serves
    // as a distinct and stable id.
    const DeveloperGui::IdScope scope(&step);
    const bool isPressed = DeveloperGui::Button("Load");
    DeveloperGui::SameLine();
    DeveloperGui::Text(fmt::format("[{}] {}", level, step.name));
    // The press is handled after the text, so the row is complete. The level in brackets is the
    // table's, even if the custom one is loaded.
    if (isPressed) return Load(step, isCustomLevel ? customLevel : level);
  }
  if (!DeveloperGui::Section("History")) return;
  for (const std::string& entry : history) DeveloperGui::Text(entry);
}

}  // namespace devtools
