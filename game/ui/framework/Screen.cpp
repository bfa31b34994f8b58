#include "game/ui/framework/Screen.h"

#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/menu/PlayerInterface.h"

void ui::Screen::Leave() {
  Gui().Owner().GetBelow<PlayerInterface>()->Leave();
}
