#include "game/flow/AppLoader.h"

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/flow/GameFlow.h"
#include "game/flow/SceneModules.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/ReplaceScenes.h"
#include "game/online/ForceUpdateModel.h"
#include "game/presentation/texts/BuiltInTexts.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "game/ui/windows/CommonUI.h"

namespace flow {

// Real seconds. By then an unreachable server has been detected; a slow one may still answer on the next attempt.
constexpr double timeout = 12;

engine::Routine AppLoaderLoader::LoadLoaderScene() {
  forceUpdate->RequestMinimumVersion();  // in advance, to shorten the wait in the loader scene
  co_await engine::Seconds(0.3f);
  loading::ReplaceScenes("_LoaderScene");
}

void AppLoader::Describe(engine::Description<AppLoader>& d) {
  FIELDS(loadingInterface);
}

void AppLoader::OnStart() {
  try {
    // The first texts need the player's language. Creating this object sets it, and the game does so again when it
    // loads.
    const presentation::LocalizationModel language{context->files};
  } catch (const std::exception& error) {
    return engine::Application::Quit(fmt::format("{}: {}", presentation::BuiltInTexts().at("error"), error.what()));
  }
  StartIfAllowed();
}

engine::Routine AppLoader::StartIfAllowed() {
  const auto reply = context->forceUpdate.RequestMinimumVersion();
  if (!reply.Done()) ShowWaiting();
  const double end = engine::Time::RealNow() + timeout;
  while (!reply.Done() && engine::Time::RealNow() < end) co_await engine::NextFrame();
  if (!reply.Succeeded())
    loading::ReplaceScenes("ConnectionFailed");
  else if (!context->forceUpdate.CanExecuteApp())
    loading::ReplaceScenes("UpdateNeeded");
  else
    RunApplication();
}

void AppLoader::ShowWaiting() {
  const auto waiting = std::make_shared<loading::DefaultModule>(1.0f, engine::Translate("loading_login"));
  loadingInterface->AttachModule(waiting);
  waiting->LoadModule();
}

void AppLoader::RunApplication() {
  // Shares of the loading bar. The two steps here fill the first sixth.
  constexpr float stepWeight = 100, weightOfTheRest = 990;

  loading::GlobalLoadingQueue::Create();
  loading::GlobalLoadingQueue::AddModule(AppModule(stepWeight));

  const auto initialisation = std::make_shared<loading::ActionModule>(
      stepWeight, engine::Translate("loading_messages_storage"), [] { GameFlow::Instance().AppInit(); },
      loading::ActionModule::End::WithFrame);
  Listen(initialisation->OnLoadingComplete, [this] { app::App::Service<ui::CommonUI>().Loading = loadingInterface; });
  loading::GlobalLoadingQueue::AddModule(initialisation);
  loading::GlobalLoadingQueue::ReserveWeight(weightOfTheRest);  // for the game states that follow

  const auto root = loading::GlobalLoadingQueue::Root();
  Listen(root->OnLoadingFailed, [](const std::string& error) {
    // A state of the game shows the error. If there are no states yet, the program can only print it and quit.
    if (app::App::HasFSM())
      GameFlow::Instance().FailLoading(error);
    else
      engine::Application::Quit(error);
  });
  loadingInterface->AttachModule(root);
  loading::GlobalLoadingQueue::LoadModule();
}

}  // namespace flow
