#include "game/ui/screens/results/ResultWindow.h"

#include "engine/data/Localisation.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/States.h"
#include "game/config/Locations.h"
#include "game/foundation/StateMachine.h"
#include "game/model/modes/Tower.h"
#include "game/ui/common/FullBag.h"
#include "game/ui/common/Leaving.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using engine::Translate;

void ResultWindow::Leave() {
  AskToQuit(Gui());
}

std::string ResultWindow::FormatText(const char* term) {
  const config::Location& location = *app::App::Game().Location();
  return Translate(term, location.EnemyName(), Translate(location.LocaleID));
}

void ResultWindow::GoOn(app::Event event) {
  const auto result = app::App::FSM().CurrentState();
  const bool isInTower = result == app::State::TowerVictory || result == app::State::DefeatedByTower;
  const auto fight = [event] { app::App::FSM().Event(event); };
  if (isInTower)
    AskIfBagIsTooFull(app::Session<model::Tower>().PossibleGear(1), fight);
  else
    fight();
}

}  // namespace ui
