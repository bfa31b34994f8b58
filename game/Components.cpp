#include "game/Components.h"

#include "engine/render/Drawn.h"
#include "engine/ui/Interface.h"

void RegisterComponents() {
  engine::RegisterRender();
  engine::RegisterInterface();
  foundation::RegisterFoundation();
  app::RegisterApp();
  creatures::RegisterCreatures();
  ui::RegisterFramework();
  world::RegisterWorkshop();
  ui::RegisterScreens();
  world::RegisterWorld();
}
