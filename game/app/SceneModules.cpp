/*
 * Creates the modules that load the main scenes, each with the weight that the caller chooses and
 * the text for the loading screen. The texts are translated when a module is created, so the
 * localisation must be ready by then. The modules for the game and the interface also carry the
 * type of the object wanted from their scene.
 */
#include "game/app/SceneModules.h"

#include "engine/data/Localisation.h"
#include "game/app/Game.h"
#include "game/ui/framework/GuiManager.h"

namespace app {

using engine::Translate;

std::shared_ptr<LoadableScene> AppModule(float loadingWeight) {
  return std::make_shared<LoadableScene>("AppScene", loadingWeight, Translate("loading_messages_app"));
}
std::shared_ptr<LoadableSceneOf<Game>> GameModule(float loadingWeight) {
  return std::make_shared<LoadableSceneOf<Game>>("GameScene", "Game", loadingWeight,
                                                 Translate("loading_messages_game"));
}
std::shared_ptr<LoadableSceneOf<ui::GuiManager>> IngameModule(float loadingWeight) {
  return std::make_shared<LoadableSceneOf<ui::GuiManager>>("IngameScene", "Gui", loadingWeight,
                                                           Translate("loading_messages_ingame"));
}
std::shared_ptr<LoadableScene> BackgroundBundlesLoaderModule(float loadingWeight) {
  return std::make_shared<LoadableScene>("LoadBundlesScene", loadingWeight, "Loading resources");
}

}  // namespace app
