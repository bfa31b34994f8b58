#include "game/Components.h"

#include "engine/render/Drawn.h"

void RegisterComponents() {
  engine::RegisterRender();
  foundation::RegisterFoundation();
  app::RegisterApp();
  ui::RegisterFramework();
}
