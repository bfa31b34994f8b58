/*
 * Makes the component classes of the developer tools known to the engine in one call.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/devtools/ControlPages.h"
#include "game/devtools/Samples.h"

void devtools::RegisterDevtools() {
  engine::Register<ControlPages, ControlPagesOpener, ForcedPointerState, SampleBag, SampleCells, SampleCarousel>();
}
