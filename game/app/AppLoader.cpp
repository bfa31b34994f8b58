/*
 * Leads from the loader scenes to the running game. Two routines switch scenes after a delay;
 * AppLoader then waits for the answer on whether the application may run and builds the global
 * loading queue. The modules are added in order, the queue is closed and attached to the loading
 * interface, and only then is it started. Once the initialisation module completes, the loading
 * interface is handed to the shared windows.
 */
#include "game/app/AppLoader.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/app/CommonUI.h"
#include "game/app/CoroutineObject.h"
#include "game/app/GlobalLoadingQueue.h"
#include "game/app/ReplaceScenes.h"
#include "game/app/SceneModules.h"
#include "game/foundation/Log.h"

namespace app {

engine::Routine AppLoaderLoader::LoadLoaderScene() {
  co_await engine::Seconds(0.3f);
  ReplaceScenes("_LoaderScene");
}

void Loader::Describe(engine::Description<Loader>& d) {
  d.Field("delay", &Loader::delay);
}

engine::Routine Loader::LoadInitScene() {
  co_await engine::Seconds(delay);
  ReplaceScenes("Init");
}

void AppLoader::Describe(engine::Description<AppLoader>& d) {
  d.Field("loadingInterface", &AppLoader::loadingInterface);
}

void AppLoader::OnStart() {
  Watch(forceUpdate->CanExecuteApp, [this](std::optional<bool> canExecute) {
    // No value means that the answer is still open, so nothing is loaded until it is true or
    // false.
    if (!canExecute) return;
    if (*canExecute)
      RunApplicationTollan();
    else
      LOG_RELEASE_INFO("Application should be updated");
  });
}

void AppLoader::RunApplicationTollan() {
  GlobalLoadingQueue::Create();
  const auto services = std::make_shared<RoutineActionModule>(100.0f, "", CoroutineObject::Instance());
  GlobalLoadingQueue::AddModule(services);
  GlobalLoadingQueue::AddModule(AppModule(100));

  const auto initialisation = std::make_shared<RoutineActionModule>(
      100.0f, engine::Translate("loading_messages_storage"), CoroutineObject::Instance());
  initialisation->AddAction([] { App::Instance()->AppInit(); });
  Listen(initialisation->OnLoadingComplete, [this] { UnloadCurrentScene(); });
  GlobalLoadingQueue::AddModule(initialisation);
  GlobalLoadingQueue::CloseWithQueue(990);

  const auto root = GlobalLoadingQueue::Root();
  // The failure handler is connected before LoadModule starts the queue, so that an error in the
  // first module also ends the application with its message.
  Listen(root->OnLoadingFailed, [](const std::string& error) { engine::Application::Quit(error); });
  loadingInterface->AttachModule(root);
  GlobalLoadingQueue::LoadModule();
}

// The loading screen stays for the states that follow.
void AppLoader::UnloadCurrentScene() {
  if (!loadingInterface) return;
  const auto screens = engine::World::Current().All<LoadingInterface>();
  // This also holds when the world has no loading screen at all, since none_of is true for an
  // empty range.
  if (std::ranges::none_of(screens, [](auto* screen) { return screen->Owner().Active(); })) {
    engine::World::Current().MakeLasting(loadingInterface->Owner());
  }
  App::CommonUI().Loading = loadingInterface;
}

}  // namespace app
