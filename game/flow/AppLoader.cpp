#include "game/flow/AppLoader.h"

#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/flow/GameFlow.h"
#include "game/flow/SceneModules.h"
#include "game/foundation/Log.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/ReplaceScenes.h"
#include "game/online/ForceUpdateModel.h"
#include "game/ui/windows/CommonUI.h"

namespace flow {

engine::Routine AppLoaderLoader::LoadLoaderScene() {
  co_await engine::Seconds(0.3f);
  loading::ReplaceScenes("_LoaderScene");
}

void AppLoader::Describe(engine::Description<AppLoader>& d) {
  d.Field("loadingInterface", &AppLoader::loadingInterface);
}

void AppLoader::OnStart() {
  Watch(forceUpdate->CanExecuteApp, [this](std::optional<bool> canExecute) {
    if (!canExecute || hasBegun) return;
    hasBegun = *canExecute;
    if (hasBegun)
      RunApplication();
    else
      LOG_RELEASE_INFO("Application should be updated");
  });
}

void AppLoader::RunApplication() {
  loading::GlobalLoadingQueue::Create();
  loading::GlobalLoadingQueue::AddModule(AppModule(100));

  const auto initialisation =
      std::make_shared<loading::RoutineActionModule>(100.0f, engine::Translate("loading_messages_storage"));
  initialisation->AddAction([] { GameFlow::Instance().AppInit(); });
  Listen(initialisation->OnLoadingComplete, [this] { app::App::Service<ui::CommonUI>().Loading = loadingInterface; });
  loading::GlobalLoadingQueue::AddModule(initialisation);
  loading::GlobalLoadingQueue::LeaveRest(990);

  const auto root = loading::GlobalLoadingQueue::Root();
  Listen(root->OnLoadingFailed, [](const std::string& error) {
    if (!app::App::HasFSM()) return engine::Application::Quit(error);
    GameFlow::Instance().FailLoading(error);
  });
  loadingInterface->AttachModule(root);
  loading::GlobalLoadingQueue::LoadModule();
}

}  // namespace flow
