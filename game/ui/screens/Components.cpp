#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/ingame/DamageLabel.h"
#include "game/ui/screens/ingame/DamagePopupCanvas.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/ingame/RunDisplay.h"
#include "game/ui/screens/loading/Dust.h"
#include "game/ui/screens/loading/PortalDiscs.h"
#include "game/ui/screens/loading/Torch.h"
#include "game/ui/screens/results/DeathInterface.h"
#include "game/ui/screens/results/DefeatedInterface.h"
#include "game/ui/screens/results/LevelUpView.h"
#include "game/ui/screens/results/VictoryInterface.h"

void ui::RegisterScreens() {
  engine::Register<DamageLabel, DamagePopupCanvas, DeathInterface, DefeatedInterface, Dust, IngameInterface,
                   LevelUpView, PortalDiscs, RunDisplay, StoneWall, Torch, VictoryInterface>();
}
