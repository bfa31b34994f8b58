/*
 * Toggles panels that share one owner, so that opening one closes the others. OnStart connects
 * ShowFrame to the GUI of the owner's ToolsEnabler, which must therefore be present. The pointer
 * is taken exactly when the panel just toggled ends up open.
 */
#include "game/devtools/panels/QIRTestingTools.h"

#include "engine/scene/Object.h"
#include "game/devtools/panels/ToolsEnabler.h"

namespace devtools {

ToolsEnabler& QIRTestingTools::Tools() const {
  return Owner().Need<ToolsEnabler>();
}

void QIRTestingTools::OnStart() {
  Listen(Tools().Gui.OnShow, [this] { ShowFrame(); });
}

void QIRTestingTools::OnUpdate() {
  if (engine::Input::WentDown(launchKeyCode)) OnOff();
}

void QIRTestingTools::OnOff() {
  isEnabled = !isEnabled;
  for (QIRTestingTools* other : Owner().All<QIRTestingTools>()) {
    if (other != this) other->isEnabled = false;
  }
  Tools().Gui.TakesPointer = isEnabled;
}

void QIRTestingTools::ShowFrame() {
  if (Tools().BarButton(title, isEnabled)) OnOff();
  if (!isEnabled) return;
  const engine::DeveloperGui::Window window(title, {0, 56});
  if (window) Show();
}

}  // namespace devtools
