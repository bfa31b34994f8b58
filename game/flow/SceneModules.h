#pragma once
#include "game/loading/LoadableScene.h"

namespace app {
class Game;
}
namespace ui {
class GuiManager;
}

// The game's scenes, each as a module that loads it.
namespace flow {

std::shared_ptr<loading::LoadableScene> AppModule(float loadingWeight);
std::shared_ptr<loading::LoadableSceneOf<ui::GuiManager>> CharacterSelectionModule(float loadingWeight);
std::shared_ptr<loading::LoadableSceneOf<app::Game>> GameModule(float loadingWeight);
std::shared_ptr<loading::LoadableSceneOf<ui::GuiManager>> IngameModule(float loadingWeight);

}  // namespace flow
