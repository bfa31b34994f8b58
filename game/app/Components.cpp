/*
 * Registers App and Game with the engine as component classes.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/app/App.h"
#include "game/app/Game.h"

void app::RegisterApp() {
  engine::Register<App, Game>();
}
