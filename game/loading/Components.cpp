/*
 * Registers the loading screen and the loading queue as engine components.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/loading/LoadingScreen.h"

void loading::RegisterLoading() {
  engine::Register<LoadingScreen, LoadingQueue>();
}
