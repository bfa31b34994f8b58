#include "engine/ui/Hotkey.h"

#include "engine/scene/Description.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Interface.h"

namespace engine {

void Hotkey::Describe(Description<Hotkey>& d) {
  FIELDS(key);
}

void Hotkey::OnUpdate() {
  if (!Input::WentDown(key) || InputField::IsAnyFocused()) return;
  Interface& interface = Interface::Current();
  if (!interface.areHotkeysEnabled) return;
  constexpr bool byKey = true;
  const Ref<Object> button = interface.CanPress(Owner(), byKey) ? &Owner() : nullptr;
  PressSeries& presses = interface.presses;
  if (presses.Add(key, {}, button)) Click(*button, {.order = presses.Order()});
}

}  // namespace engine
