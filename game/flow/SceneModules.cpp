/*
 * Describes four scenes to the loading code by scene name, weight and message, where the message
 * is translated when the module is created and not when the scene loads.
 */
#include "game/flow/SceneModules.h"

#include "engine/data/Localisation.h"
#include "game/app/Game.h"
#include "game/ui/windows/GuiManager.h"

namespace flow {

using engine::Translate;

// This is the one module without a component type, so it takes no second name.
std::shared_ptr<loading::LoadableScene> AppModule(float loadingWeight) {
  return std::make_shared<loading::LoadableScene>("AppScene", loadingWeight, Translate("loading_messages_app"));
}
// The type and the second name belong together: `GuiManager` goes with "Gui" here and in
// `IngameModule`, `Game` goes with "Game" in `GameModule`.
std::shared_ptr<loading::LoadableSceneOf<ui::GuiManager>> CharacterSelectionModule(float loadingWeight) {
  return std::make_shared<loading::LoadableSceneOf<ui::GuiManager>>("CharacterSelectionScene", "Gui", loadingWeight,
                                                                    Translate("loading_messages_player"));
}
std::shared_ptr<loading::LoadableSceneOf<app::Game>> GameModule(float loadingWeight) {
  return std::make_shared<loading::LoadableSceneOf<app::Game>>("GameScene", "Game", loadingWeight,
                                                               Translate("loading_messages_game"));
}
std::shared_ptr<loading::LoadableSceneOf<ui::GuiManager>> IngameModule(float loadingWeight) {
  return std::make_shared<loading::LoadableSceneOf<ui::GuiManager>>("IngameScene", "Gui", loadingWeight,
                                                                    Translate("loading_messages_ingame"));
}

}  // namespace flow
