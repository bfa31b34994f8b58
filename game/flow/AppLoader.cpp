#include "game/flow/AppLoader.h"

#include <algorithm>

#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/flow/GameFlow.h"
#include "game/flow/SceneModules.h"
#include "game/foundation/Log.h"
#include "game/loading/CoroutineObject.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/ReplaceScenes.h"
#include "game/online/ForceUpdateModel.h"
#include "game/ui/framework/CommonUI.h"

namespace flow {

engine::Routine AppLoaderLoader::LoadLoaderScene() {
  co_await engine::Seconds(0.3f);
  loading::ReplaceScenes("_LoaderScene");
}

void Loader::Describe(engine::Description<Loader>& d) {
  d.Field("delay", &Loader::delay);
}

engine::Routine Loader::LoadInitScene() {
  co_await engine::Seconds(delay);
  loading::ReplaceScenes("Init");
}

void AppLoader::Describe(engine::Description<AppLoader>& d) {
  d.Field("loadingInterface", &AppLoader::loadingInterface);
}

void AppLoader::OnStart() {
  Watch(forceUpdate->CanExecuteApp, [this](std::optional<bool> canExecute) {
    if (!canExecute || hasBegun) return;
    hasBegun = *canExecute;
    if (hasBegun)
      RunApplicationTollan();
    else
      LOG_RELEASE_INFO("Application should be updated");
  });
}

void AppLoader::RunApplicationTollan() {
  loading::GlobalLoadingQueue::Create();
  const auto services =
      std::make_shared<loading::RoutineActionModule>(100.0f, "", loading::CoroutineObject::Instance());
  loading::GlobalLoadingQueue::AddModule(services);
  loading::GlobalLoadingQueue::AddModule(AppModule(100));

  const auto initialisation = std::make_shared<loading::RoutineActionModule>(
      100.0f, engine::Translate("loading_messages_storage"), loading::CoroutineObject::Instance());
  initialisation->AddAction([] { GameFlow::Instance().AppInit(); });
  Listen(initialisation->OnLoadingComplete, [this] { UnloadCurrentScene(); });
  loading::GlobalLoadingQueue::AddModule(initialisation);
  loading::GlobalLoadingQueue::CloseWithQueue(990);

  const auto root = loading::GlobalLoadingQueue::Root();
  Listen(root->OnLoadingFailed, [](const std::string& error) {
    if (!app::App::HasFSM()) return engine::Application::Quit(error);
    GameFlow::Instance().FailLoading(error);
  });
  loadingInterface->AttachModule(root);
  loading::GlobalLoadingQueue::LoadModule();
}

// The loading screen stays for the states that follow.
void AppLoader::UnloadCurrentScene() {
  if (!loadingInterface) return;
  const auto screens = engine::World::Current().All<loading::LoadingInterface>();
  if (std::ranges::none_of(screens, [](auto* screen) { return screen->Owner().Active(); })) {
    engine::World::Current().MakeLasting(loadingInterface->Owner());
  }
  app::App::Service<ui::CommonUI>().Loading = loadingInterface;
}

}  // namespace flow
