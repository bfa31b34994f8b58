/*
 * Links a loading module to the loading screen, and turns its end or failure into events for the
 * state machine. Errors lead to one of three outcomes: quit, restart, or stop with a message. For
 * the last, `HandleError` keeps the text in `shownError`, where `FaultText` picks it up.
 */
#include "game/flow/LoadingWatch.h"

#include <fmt/ranges.h>

#include "engine/core/Text.h"
#include "engine/input/Application.h"
#include "engine/ui/Label.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/StartOptions.h"
#include "game/assets/Bundles.h"
#include "game/flow/ShippedTables.h"
#include "game/foundation/StateMachine.h"
#include "game/loading/GlobalLoadingQueue.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"

namespace flow {

using app::App;
using app::Event;

void LoadingWatch::Show(const std::shared_ptr<loading::ILoadableGameModule>& module) {
  Screen->AttachModule(module);
  App::Data().Context().analytics.ReportEvent("screen_opened", {{"screen_id", Screen->Owner().Name()}});
  failed = module->OnLoadingFailed.Connect([this](const std::string& error) { HandleError(error); });
}

// Connects to the queue's root as it is at the time of this call.
void LoadingWatch::SendWhenLoaded(Event event) {
  loaded = loading::GlobalLoadingQueue::Root()->OnLoadingComplete.Connect([event] { App::FSM().Event(event); });
}

void LoadingWatch::HandleError(const std::string& error) {
  if (App::StartOptions().StartsInFight()) {
    const std::string onOneLine = fmt::format("{}", fmt::join(engine::Words(error), " "));
    return engine::Application::Quit(onOneLine);
  }

  // Downloaded content may be the cause. From now on, the game uses less of it.
  App::Service<assets::Bundles>().HandleContentError();

  if (AreServersTablesInUse()) {
    HandleServersTablesError(error);
    App::FSM().Event(Event::RestartGame);
  } else {
    // Set the text before sending the event, because `FaultText` reads it just once, when it
    // starts.
    shownError = error;
    App::FSM().Event(Event::StopGame);
  }
}

void FaultText::OnStart() {
  Owner().Need<engine::Label>().SetText(App::Service<LoadingWatch>().ShownError());
}

}  // namespace flow
