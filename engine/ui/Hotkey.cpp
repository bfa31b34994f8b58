/*
 * Turns a key press into a click on its own object, after checks that end with the most costly
 * one, the hit test in CanPress.
 */
#include "engine/ui/Hotkey.h"

#include "engine/scene/Description.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Popup.h"

namespace engine {

void Hotkey::Describe(Description<Hotkey>& d) {
  FIELDS(key);
}

void Hotkey::OnUpdate() {
  if (!Input::WentDown(key) || InputField::IsAnyFocused()) return;
  Interface& interface = Interface::Current();
  const auto* window = Owner().GetInAncestors<Popup>();
  // A hotkey outside of any Popup never has to wait.
  const bool isNew = window && window->IsNew();
  if (interface.areHotkeysEnabled && !isNew && interface.CanPress(Owner())) Click(Owner());
}

}  // namespace engine
