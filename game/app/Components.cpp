#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/app/App.h"
#include "game/app/AppLoader.h"
#include "game/app/ExitScreen.h"
#include "game/app/Game.h"

void app::RegisterApp() {
  engine::Register<App, AppLoader, AppLoaderLoader, ExitScreen, Game, Loader, LoadingInterface>();
}
