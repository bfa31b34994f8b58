#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/ui/screens/loading/Dust.h"
#include "game/ui/screens/loading/PortalDiscs.h"
#include "game/ui/screens/loading/Torch.h"
#include "game/ui/screens/results/ResultScreen.h"

void ui::RegisterScreens() {
  engine::Register<Dust, IngameInterface, PortalDiscs, ResultScreen, StoneWall, Torch>();
}
