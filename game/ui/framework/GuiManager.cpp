/*
 * Switches between the ingame interface, the result screen and the question about leaving. Init()
 * must run first, since it finds the views that Show() and ShowIngame() need. Victory and defeat
 * go through ShowLater() and then Show(), death straight to Show(). The question pauses the game,
 * and OnUpdate() resumes it.
 */
#include "game/ui/framework/GuiManager.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/config/Locations.h"
#include "game/ui/framework/CommonUI.h"
#include "game/ui/screens/ingame/IngameInterface.h"

namespace ui {

using engine::Translate;

namespace {

constexpr float delayOfResult = 3;

// The term's text speaks of the boss {0} and his place {1}.
std::string AboutBoss(const char* term) {
  const config::DungeonLocation& location = *app::App::Game().Location();
  const std::string boss = Translate("monster_" + location.Boss), place = Translate(location.LocaleID);
  return fmt::format(fmt::runtime(Translate(term)), boss, place);
}

}  // namespace

void GuiManager::Init() {
  ingame = Owner().GetBelow<IngameInterface>();
  resultScreen = Owner().GetBelow<ResultScreen>();
  ingame->Follow(app::App::Game());
}

IngameInterface& GuiManager::Ingame() const {
  return *ingame;
}

void GuiManager::OnUpdate() {
  if (engine::Input::TakeBack()) {
    if (app::App::Service<CommonUI>().ExitScreen->IsActive())
      app::App::Service<CommonUI>().ExitScreen->Hide();
    else
      ShowExitScreen();
  }
  // The exit screen can also be closed by its own button, which doesn't report here. So its state
  // is polled, and `isAsking` makes sure that the game is resumed only once per question.
  if (isAsking && !app::App::Service<CommonUI>().ExitScreen->IsActive()) {
    isAsking = false;
    app::App::Game().UnpauseIngame();
  }
}

void GuiManager::ShowExitScreen() {
  isAsking = true;
  app::App::Game().PauseIngame();
  app::App::Service<CommonUI>().ExitScreen->Owner().SetActive(true);
}

void GuiManager::ShowIngame() {
  // Undoes the lock that ShowLater() puts on the interface.
  ingame->SetInteractable(true);
  ingame->Activate();
}

void GuiManager::HideIngame() {
  ingame->Deactivate();
}

void GuiManager::ShowVictoryScreen() {
  ShowLater({Translate("uilabel_victoryview_title"), AboutBoss("uilabel_victoryview_bossslainformat"),
             Translate("uilabel_victoryview_button_next"), "victory_next"});
}

void GuiManager::ShowDefeatScreen() {
  ShowLater({Translate("uilabel_defeatview_title"), AboutBoss("uilabel_defeatview_defeateddescription"),
             Translate("uilabel_defeatview_button_resume"), "defeat_resume"});
}

void GuiManager::ShowDeath() {
  Show({Translate("uilabel_deathview_title"), Translate("uilabel_deathview_description"),
        Translate("uilabel_defeatview_button_resume"), "end_game_button"});
}

// Takes the result by value, since the callers pass temporaries that are gone when the wait ends.
engine::Routine GuiManager::ShowLater(Result result) {
  // During the wait, the interface stays on the screen but must not react to the player any more.
  ingame->SetInteractable(false);
  ingame->Activate();
  co_await engine::RealSeconds(delayOfResult);  // the slow motion of the last blow must not stretch it
  Show(result);
}

void GuiManager::Show(const Result& result) {
  ingame->Deactivate();
  resultScreen->Show(result);
}

void GuiManager::HideResult() {
  // A result may still be waiting in ShowLater(), and would otherwise appear after this.
  StopRoutines();
  resultScreen->Hide();
}

}  // namespace ui
