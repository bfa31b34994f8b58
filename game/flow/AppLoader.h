#pragma once
#include "engine/scene/Routine.h"
#include "game/app/AppContext.h"
#include "game/loading/LoadingInterface.h"

namespace flow {

// Stands in the first scene.
class AppLoaderLoader : public engine::Component, public app::NeedsAppContext {
 public:
  void Init(app::AppContext& context) override { forceUpdate = &context.forceUpdate; }
  void OnStart() override { LoadLoaderScene(); }

 private:
  engine::Routine LoadLoaderScene();

  online::ForceUpdateModel* forceUpdate = nullptr;
};

// Starts the game if it may run, and starts it anew whenever its scene is loaded again. It fills the first sixth of the
// bar; the states that the game then enters fill the rest.
class AppLoader : public engine::Component, public app::NeedsAppContext {
 public:
  static void Describe(engine::Description<AppLoader>& d);
  void Init(app::AppContext& value) override { context = &value; }
  void OnStart() override;

 private:
  engine::Routine PassGate();
  void ShowWaiting();
  void RunApplication();

  app::AppContext* context = nullptr;
  engine::Ref<loading::LoadingInterface> loadingInterface;
};

}  // namespace flow
