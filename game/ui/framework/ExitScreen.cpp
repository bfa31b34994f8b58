/*
 * Quits the game or closes the question, which the back key can do as well. Closing only
 * deactivates the object; during a session, GuiManager polls IsActive() and then resumes the game.
 */
#include "game/ui/framework/ExitScreen.h"

#include "engine/input/Application.h"
#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"

namespace ui {

void ExitScreen::Describe(engine::Description<ExitScreen>& d) {
  d.Operation("OnOkButton", &ExitScreen::OnOkButton);
  d.Operation("OnCancelButton", &ExitScreen::OnCancelButton);
}

void ExitScreen::OnOkButton() {
  engine::Application::Quit();
}

void ExitScreen::OnCancelButton() {
  Hide();
}

// During a session the screens decide together what the key means.
void ExitScreen::OnUpdate() {
  // HasGame() is asked first, so that during a session the key press isn't taken here before
  // GuiManager can.
  if (!app::App::HasGame() && engine::Input::TakeBack()) OnCancelButton();
}

void ExitScreen::Hide() {
  Owner().SetActive(false);
}

}  // namespace ui
