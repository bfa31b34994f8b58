/*
 * Makes the component classes of the menu known to the engine; a new one has to join the list in
 * RegisterMenu.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/menu/HallPlace.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/menu/NewsBadge.h"
#include "game/ui/screens/menu/PlayerInterface.h"

void ui::RegisterMenu() {
  engine::Register<CharacterSelectionWindow, HallPlace, MenuView, NewsBadge, PlayerInterface>();
}
