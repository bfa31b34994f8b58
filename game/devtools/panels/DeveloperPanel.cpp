#include "game/devtools/panels/DeveloperPanel.h"

#include "engine/scene/Object.h"
#include "game/devtools/panels/ToolsEnabler.h"

namespace devtools {

ToolsEnabler& DeveloperPanel::Tools() const {
  return Owner().Need<ToolsEnabler>();
}

void DeveloperPanel::OnStart() {
  Listen(Tools().Gui.OnShow, [this] { ShowFrame(); });
}

void DeveloperPanel::OnUpdate() {
  if (engine::Input::WentDown(launchKeyCode)) OnOff();
}

void DeveloperPanel::OnOff() {
  isEnabled = !isEnabled;
  for (DeveloperPanel* other : Owner().All<DeveloperPanel>()) {
    if (other != this) other->isEnabled = false;
  }
  Tools().Gui.TakesPointer = isEnabled;
}

void DeveloperPanel::ShowFrame() {
  if (Tools().BarButton(title, isEnabled)) OnOff();
  if (!isEnabled) return;
  const engine::DeveloperGui::Window window(title, {0, 56});
  if (window) Show();
}

}  // namespace devtools
