#pragma once
#include "engine/scene/Routine.h"
#include "game/flow/AppContext.h"
#include "game/loading/LoadingInterface.h"

namespace flow {

// The program starts with an empty scene, and then opens another one with the loading screen. Each has one of these
// components:
// 1. `AppLoaderLoader` opens the second scene. While it waits for that, it asks the game server which versions of the
//    game may run.
// 2. `AppLoader` waits for the server's answer, and then starts the game. Opening its scene again restarts the game.
class AppLoaderLoader : public engine::Component, public NeedsAppContext {
 public:
  void Init(AppContext& context) override { forceUpdate = &context.forceUpdate; }
  void OnStart() override { LoadLoaderScene(); }

 private:
  engine::Routine LoadLoaderScene();

  online::ForceUpdateModel* forceUpdate = nullptr;
};

class AppLoader : public engine::Component, public NeedsAppContext {
 public:
  static void Describe(engine::Description<AppLoader>& d);
  void Init(AppContext& value) override { context = &value; }
  void OnStart() override;

 private:
  engine::Routine StartIfAllowed();
  void ShowWaiting();
  void StartGame();

  AppContext* context = nullptr;
  engine::Ref<loading::LoadingInterface> loadingInterface;
};

}  // namespace flow
