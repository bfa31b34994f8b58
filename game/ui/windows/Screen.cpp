/*
 * Leaving a screen only raises an event on the GuiManager; it doesn't close anything itself.
 */
#include "game/ui/windows/Screen.h"

#include "game/ui/windows/GuiManager.h"

void ui::Screen::Leave() {
  Gui().onScreenLeft.Raise();
}
