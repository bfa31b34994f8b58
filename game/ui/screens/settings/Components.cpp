#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/settings/LanguageWindow.h"
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"

void ui::RegisterSettings() {
  engine::Register<GDPRWindow, LanguageWindow, SettingsInterfaceScreen>();
}
