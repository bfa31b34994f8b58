/*
 * Decides how the game goes on after a fatal error: it quits, restarts or stops. When it stops,
 * the handler keeps the text, and `FaultText` fetches it for its label.
 */
#include "game/flow/ErrorHandler.h"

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

namespace flow {

using app::App;
using app::Event;

void ErrorHandler::Handle(const std::string& error) {
  if (App::StartOptions().StartsInFight()) {
    // Splitting the error into words and joining them with spaces removes its line breaks.
    const std::string onOneLine = fmt::format("{}", fmt::join(engine::Words(error), " "));
    return engine::Application::Quit(onOneLine);
  }

  // Downloaded content may be the cause. From now on, the game uses less of it.
  App::Service<assets::Bundles>().HandleContentError();

  if (AreServersTablesInUse()) {
    HandleServersTablesError(error);
    App::FSM().Event(Event::RestartGame);
  } else {
    // Stored before the event, so that the label already finds the text when it starts.
    shownError = error;
    App::FSM().Event(Event::StopGame);
  }
}

void FaultText::OnStart() {
  Owner().Need<engine::Label>().SetText(App::Service<ErrorHandler>().ShownError());
}

}  // namespace flow
