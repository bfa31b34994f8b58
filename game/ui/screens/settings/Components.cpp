/*
 * Registers the component classes of the settings screens with the engine in a single call: the
 * windows, and also the parts that appear inside them, such as CommunityLink and OtherAccountHero.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/settings/CommunityWindow.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "game/ui/screens/settings/LanguageWindow.h"
#include "game/ui/screens/settings/OtherAccountWindow.h"
#include "game/ui/screens/settings/RatingWindow.h"
#include "game/ui/screens/settings/SettingsScreen.h"
#include "game/ui/screens/settings/SignInRow.h"

void ui::RegisterSettings() {
  engine::Register<CommunityLink, GDPRWindow, LanguageWindow, RatingWindow, OtherAccountWindow, OtherAccountHero,
                   SettingsScreen, SignInRow, CommunityWindow>();
}
