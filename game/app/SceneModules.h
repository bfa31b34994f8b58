#pragma once
#include "game/app/LoadableScene.h"

// The scenes of which the game is made, each as a module that loads it.
namespace ui {
class GuiManager;
}

namespace app {

class Game;

std::shared_ptr<LoadableScene> AppModule(float loadingWeight);
std::shared_ptr<LoadableSceneOf<Game>> GameModule(float loadingWeight);
std::shared_ptr<LoadableSceneOf<ui::GuiManager>> IngameModule(float loadingWeight);
std::shared_ptr<LoadableScene> BackgroundBundlesLoaderModule(float loadingWeight);

}  // namespace app
