#pragma once
#include "engine/scene/Routine.h"
#include "game/flow/AppContext.h"

namespace flow {

// The program starts with an empty scene, and then opens another one with the loading screen. Each has one of these
// components:
// 1. `AppLoaderLoader` asks the game server which versions of the game may run, and opens the second scene a moment
//    later.
// 2. `AppLoader` waits for the server's answer, and then starts the game. Opening its scene again restarts the game.
//    From then on, it handles everything that can't be loaded.
class AppLoaderLoader : public engine::Component, public NeedsAppContext {
 public:
  void Init(AppContext& context) override { versionCheck = &context.versionCheck; }
  void OnStart() override { LoadLoaderScene(); }

 private:
  engine::Routine LoadLoaderScene();

  online::VersionCheck* versionCheck = nullptr;
};

class AppLoader : public engine::Component, public NeedsAppContext {
 public:
  void Init(AppContext& value) override { context = &value; }
  void OnStart() override;

 private:
  engine::Routine AskServer();

  AppContext* context = nullptr;
};

}  // namespace flow
