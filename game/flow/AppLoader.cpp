#include "game/flow/AppLoader.h"

#include "engine/input/Application.h"
#include "engine/scene/World.h"
#include "game/app/App.h"
#include "game/flow/ErrorHandler.h"
#include "game/flow/GameFlow.h"
#include "game/flow/WaitForServer.h"
#include "game/loading/LoadingQueue.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/online/VersionCheck.h"
#include "game/presentation/texts/BuiltInTexts.h"
#include "game/presentation/texts/Localisation.h"

namespace flow {

using app::App;
using loading::LoadingQueue;

engine::Routine AppLoaderLoader::LoadLoaderScene() {
  versionCheck->RequestMinimumVersion();
  co_await engine::Seconds(0.3f);
  engine::World::Current().ReplaceScenes("_LoaderScene");
}

// A state of the game shows the error. If there are no states yet, the program can only print it and quit.
static void HandleLoadingError(const std::string& error) {
  if (App::HasFSM())
    App::Service<ErrorHandler>().Handle(error);
  else
    engine::Application::Quit(error);
}

static void ReportLoadingScreen() {
  App::SavedGame().Context().analytics.ReportEvent("screen_opened", {{"screen_id", "LoadingScreen"}});
}

void AppLoader::OnStart() {
  try {
    // Creating this object sets the language of all texts. The game creates its own later, but the loading screen needs
    // the language now.
    const presentation::Localisation language{context->files};
  } catch (const std::exception& error) {
    return engine::Application::Quit(fmt::format("{}: {}", presentation::BuiltInTexts().at("error"), error.what()));
  }

  LoadingQueue& queue = LoadingQueue::Instance();
  Listen(queue.onFailed, HandleLoadingError);
  queue.Reserve(5000);  // for the steps that the states of the game add
  queue.Add(100, "loading_login", [this] { return AskServer(); });
  queue.AddScene(100, "loading_messages_app", "AppScene");
  queue.Add(100, "loading_messages_storage", [this, &queue] {
    GameFlow::Instance().AppInit();
    Listen(queue.onStarted, ReportLoadingScreen);  // there are no analytics before this
  });
  queue.Start();
}

// Asks whether this version of the game may run. `AppLoaderLoader` has usually sent the request already. Then this only
// waits for the reply.
engine::Routine AppLoader::AskServer() {
  const auto reply = context->versionCheck.RequestMinimumVersion();
  co_await WaitForServer(LoadingQueue::Instance(), reply);

  const bool mayRun = reply.Succeeded() && context->versionCheck.CanExecuteApp();
  if (mayRun) co_return;
  LoadingQueue::Instance().Stop();
  engine::World::Current().ReplaceScenes(reply.Succeeded() ? "UpdateNeeded" : "ConnectionFailed");
}

}  // namespace flow
