/*
 * Leaving is only announced through OnScreenLeft; its listeners decide what follows.
 */
#include "game/ui/framework/Screen.h"

#include "game/ui/framework/GuiManager.h"

void ui::Screen::Leave() {
  Gui().OnScreenLeft.Raise();
}
