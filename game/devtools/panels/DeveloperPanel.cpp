/*
 * Opens and closes a panel and draws its frame. OnStart needs an existing PanelBar, whose GUI then
 * calls ShowFrame for the button and, if open, the window. Key and button both lead to OnOff.
 */
#include "game/devtools/panels/DeveloperPanel.h"

#include "engine/scene/World.h"

namespace devtools {

void DeveloperPanel::OnStart() {
  tools = *engine::World::Current().All<PanelBar>().at(0);
  Listen(tools->gui.onShow, [this] { ShowFrame(); });
}

void DeveloperPanel::OnUpdate() {
  if (engine::Input::WentDown(launchKeyCode)) OnOff();
}

void DeveloperPanel::OnOff() {
  if (isEnabled) return Close();
  // Must run before isEnabled is set: the loop includes this panel, and closing releases the
  // pointer.
  for (DeveloperPanel* other : engine::World::Current().All<DeveloperPanel>()) other->Close();
  isEnabled = true;
  tools->gui.takesPointer = !AllowsGameInput();
}

void DeveloperPanel::Close() {
  if (!std::exchange(isEnabled, false)) return;
  if (tools) tools->gui.takesPointer = false;
  OnClosed();
}

void DeveloperPanel::ShowFrame() {
  if (tools->BarButton(title, isEnabled)) OnOff();
  if (!isEnabled) return;
  constexpr float barHeight = 76;
  const engine::DeveloperGui::Window window(title, {0, barHeight});
  if (window) Show();
}

}  // namespace devtools
