#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/ingame/DamageLabel.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/RunDisplay.h"
#include "game/ui/screens/loading/Dust.h"
#include "game/ui/screens/loading/PortalDiscs.h"
#include "game/ui/screens/loading/Torch.h"
#include "game/ui/screens/menu/CharacterSelectionWindow.h"
#include "game/ui/screens/menu/HallPlace.h"
#include "game/ui/screens/menu/MenuView.h"
#include "game/ui/screens/menu/PlayerInterface.h"
#include "game/ui/screens/results/ResultScreen.h"

void ui::RegisterScreens() {
  engine::Register<CharacterSelectionWindow, DamageLabel, DamagePopupCanvas, Dust, HallPlace, IngameInterface, MenuView,
                   PlayerInterface, PortalDiscs, ResultScreen, RunDisplay, StoneWall, Torch>();
}
