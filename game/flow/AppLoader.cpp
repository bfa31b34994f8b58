#include "game/flow/AppLoader.h"

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/flow/GameFlow.h"
#include "game/flow/LoadingWatch.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/loading/LoadableScene.h"
#include "game/loading/ReplaceScenes.h"
#include "game/online/ForceUpdateModel.h"
#include "game/presentation/texts/BuiltInTexts.h"
#include "game/presentation/texts/LocalizationModel.h"

namespace flow {

engine::Routine AppLoaderLoader::LoadLoaderScene() {
  forceUpdate->RequestMinimumVersion();
  co_await engine::Seconds(0.3f);
  loading::ReplaceScenes("_LoaderScene");
}

void AppLoader::Describe(engine::Description<AppLoader>& d) {
  FIELDS(loadingInterface);
}

void AppLoader::OnStart() {
  try {
    // Creating this object sets the language of all texts. The game creates its own later, but the loading screen needs
    // the language now.
    const presentation::LocalizationModel language{context->files};
  } catch (const std::exception& error) {
    return engine::Application::Quit(fmt::format("{}: {}", presentation::BuiltInTexts().at("error"), error.what()));
  }
  StartIfAllowed();
}

engine::Routine AppLoader::StartIfAllowed() {
  const auto reply = context->forceUpdate.RequestMinimumVersion();  // AppLoaderLoader has usually sent it already
  if (!reply.Done()) ShowWaiting();
  // In this time, a server that can't be reached is detected. If it is only slow, its answer may be there when the
  // player tries again.
  constexpr double timeout = 12;  // real seconds
  const double end = engine::Time::RealNow() + timeout;
  while (!reply.Done() && engine::Time::RealNow() < end) co_await engine::NextFrame();

  if (!reply.Succeeded())
    loading::ReplaceScenes("ConnectionFailed");
  else if (!context->forceUpdate.CanExecuteApp())
    loading::ReplaceScenes("UpdateNeeded");
  else
    StartGame();
}

void AppLoader::ShowWaiting() {
  const auto waiting = std::make_shared<loading::DefaultModule>(1.0f, engine::Translate("loading_login"));
  loadingInterface->AttachModule(waiting);
  waiting->LoadModule();
}

// Runs two steps: the first loads the scene that contains `GameFlow`, the second starts it. From then on, the game's
// states add the other steps. The weights are shares of the loading bar, so these two fill a sixth of it.
void AppLoader::StartGame() {
  loading::GlobalLoadingQueue::Create();
  loading::GlobalLoadingQueue::AddModule(
      std::make_shared<loading::LoadableScene>("AppScene", 100.0f, engine::Translate("loading_messages_app")));
  const auto startFlow = [this] {
    GameFlow::Instance().AppInit();
    app::App::Service<LoadingWatch>().Screen = loadingInterface;  // the game goes on using this loading screen
  };
  loading::GlobalLoadingQueue::AddModule(std::make_shared<loading::ActionModule>(
      100.0f, engine::Translate("loading_messages_storage"), startFlow, loading::ActionModule::End::WithFrame));
  loading::GlobalLoadingQueue::ReserveWeight(990);  // for the steps that the states add

  const auto root = loading::GlobalLoadingQueue::Root();
  Listen(root->OnLoadingFailed, [](const std::string& error) {
    // A state of the game shows the error. If there are no states yet, the program can only print it and quit.
    if (app::App::HasFSM())
      app::App::Service<LoadingWatch>().HandleError(error);
    else
      engine::Application::Quit(error);
  });
  loadingInterface->AttachModule(root);
  loading::GlobalLoadingQueue::LoadModule();
}

}  // namespace flow
