/*
 * Draws the bar in pieces: the version comes from a listener to Gui.OnShow, and each panel adds
 * its own button through BarButton.
 */
#include "game/devtools/panels/ToolsEnabler.h"

#include <fmt/format.h>

#include "engine/data/Folders.h"
#include "engine/input/Input.h"
#include "game/app/App.h"
#include "game/app/Game.h"

namespace devtools {

// ShowVersion and BarButton open their windows under this same title and position, so that the
// buttons join the version's line.
static constexpr const char* bar = "Developer";

void ToolsEnabler::OnCreate() {
  Listen(Gui.OnShow, [this] { ShowVersion(); });
}

void ToolsEnabler::OnUpdate() {
  if (engine::Input::WentDown(engine::Key::F1)) Enable();
}

void ToolsEnabler::ShowVersion() const {
  if (!isActive) return;
  const engine::DeveloperGui::Window window(bar, {0, 0});
  engine::DeveloperGui::Text(
      fmt::format("[build-{}] world seed: {}", engine::GameVersion(), app::App::Game().WorldSeed()));
}

bool ToolsEnabler::BarButton(const char* title, bool isOpen) const {
  // While the bar is hidden, no button is drawn and none counts as pressed.
  if (!isActive) return false;
  const engine::DeveloperGui::Window window(bar, {0, 0});
  engine::DeveloperGui::SameLine();
  return engine::DeveloperGui::Button(title, isOpen);
}

}  // namespace devtools
