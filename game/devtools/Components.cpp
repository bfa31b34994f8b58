#include "game/Components.h"
#include "game/devtools/ControlPages.h"

#include "engine/scene/ComponentClass.h"

void devtools::RegisterDevtools() {
  engine::Register<ControlPages, ControlsShow, Posed>();
}
