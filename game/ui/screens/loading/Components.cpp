/*
 * Registers the loading screen's components with the engine; a new one has to join the list here.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/screens/loading/Dust.h"
#include "game/ui/screens/loading/PortalDiscs.h"
#include "game/ui/screens/loading/StoneWall.h"
#include "game/ui/screens/loading/Torch.h"

void ui::RegisterLoading() {
  engine::Register<Dust, PortalDiscs, StoneWall, Torch>();
}
