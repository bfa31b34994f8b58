/*
 * Offers the dialog's two buttons to the scene as named operations. One quits the application; the
 * other only deactivates the owner, which continues to exist.
 */
#include "game/app/ExitScreen.h"

#include "engine/input/Application.h"
#include "engine/scene/Description.h"

namespace app {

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

void ExitScreen::Hide() {
  Owner().SetActive(false);
}

}  // namespace app
