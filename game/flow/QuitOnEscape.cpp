/*
 * Quits the application as soon as an update finds an Escape press to consume.
 */
#include "game/flow/QuitOnEscape.h"

#include "engine/input/Application.h"
#include "engine/input/Input.h"

namespace flow {

void QuitOnEscape::OnUpdate() {
  if (engine::Input::ConsumeEscape()) engine::Application::Quit();
}

}  // namespace flow
