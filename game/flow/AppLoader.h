#pragma once
#include "engine/scene/Routine.h"
#include "game/app/AppContext.h"
#include "game/loading/LoadingInterface.h"

namespace flow {

// In the first scene: opens the loader scene.
class AppLoaderLoader : public engine::Component, public app::NeedsAppContext {
 public:
  void Init(app::AppContext& context) override { forceUpdate = &context.forceUpdate; }
  void OnStart() override { LoadLoaderScene(); }

 private:
  engine::Routine LoadLoaderScene();

  online::ForceUpdateModel* forceUpdate = nullptr;
};

// Starts the game if the server allows it, and restarts it whenever this scene is loaded again. It fills the first
// sixth of the loading bar; the game states that follow fill the rest.
class AppLoader : public engine::Component, public app::NeedsAppContext {
 public:
  static void Describe(engine::Description<AppLoader>& d);
  void Init(app::AppContext& value) override { context = &value; }
  void OnStart() override;

 private:
  engine::Routine StartIfAllowed();
  void ShowWaiting();
  void RunApplication();

  app::AppContext* context = nullptr;
  engine::Ref<loading::LoadingInterface> loadingInterface;
};

}  // namespace flow
