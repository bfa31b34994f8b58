#include "engine/ui/Hotkey.h"

#include <map>

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Interface.h"

namespace engine {

static PerWorld<std::map<Key, long>> lastPresses;  // for each key, the frame in which it last pressed a button

void Hotkey::Describe(Description<Hotkey>& d) {
  FIELDS(key);
}

void Hotkey::OnUpdate() {
  if (!Input::WentDown(key) || InputField::IsAnyFocused()) return;
  Interface& interface = Interface::Current();
  if (!interface.AreHotkeysEnabled || !interface.CanPress(Owner())) return;

  // The button may open a screen that has another button with this key. That one needs a press of its own.
  long& lastPress = (*lastPresses)[key];
  if (lastPress == Time::Frame()) return;
  lastPress = Time::Frame();
  Click(Owner());
}

}  // namespace engine
