/*
 * Hands the six component classes of the hall to engine::Register in one call; a further class
 * needs its include and a place in that list.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/hall/CharacterSelectionWindow.h"
#include "game/ui/screens/hall/HallPlace.h"
#include "game/ui/screens/hall/HallScreen.h"
#include "game/ui/screens/hall/HeroNameWindow.h"
#include "game/ui/screens/hall/NewsBadge.h"
#include "game/ui/screens/hall/ScreenFrame.h"

void ui::RegisterHall() {
  engine::Register<CharacterSelectionWindow, HallPlace, HallScreen, HeroNameWindow, NewsBadge, ScreenFrame>();
}
