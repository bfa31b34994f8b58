#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/settings/LanguageWindow.h"
#include "game/ui/screens/settings/RateusWindows.h"
#include "game/ui/screens/settings/RestoreConfirmationWindow.h"
#include "game/ui/screens/settings/SettingsInterfaceScreen.h"
#include "game/ui/screens/settings/SocialLoginController.h"
#include "game/ui/screens/settings/SocialsView.h"

void ui::RegisterSettings() {
  engine::Register<CommunityLink, GDPRWindow, LanguageWindow, RateusWindows, RestoreConfirmationWindow,
                   RestoreConfirmationWindowCharacterView, SettingsInterfaceScreen, SocialLoginController,
                   SocialsView>();
}
