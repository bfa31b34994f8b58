/*
 * Shows the defeat screen on entry, hides it on exit and turns the player's choice into the next
 * step. Resurrection returns the name of the next state directly, while resume and retry run the
 * subclass's hook and then continue as LOAD_LOCATION in OfflineState.
 */
#include "game/app/BaseDefeatedByXState.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/ui/framework/GuiManager.h"
#include "game/world/Level.h"

namespace app {

BaseDefeatedByXState::BaseDefeatedByXState() {
  BindEvents({RETRY, RESUME, SELECT, CLOSE});
}

std::string BaseDefeatedByXState::Enter(const std::string& prevState, const std::any& args) {
  App::Game().Gui()->ShowDefeatScreen();
  App::Game().Level()->OnPlayerDefeated();
  return OfflineState::Enter(prevState, args);
}

std::string BaseDefeatedByXState::Exit(const std::string&, const std::any&) {
  App::Game().Gui()->HideResult();
  return {};
}

std::string BaseDefeatedByXState::Event(const std::string& name, const std::any& args) {
  if (name == RESURRECT) {
    App::Game().Level()->ResurrectPlayer();
    return "GameState";
  }
  if (name == SELECT) {
    OnSelect();
    return {};
  }
  // Other names, CLOSE included, go on to OfflineState unchanged.
  if (name != RESUME && name != RETRY) return OfflineState::Event(name, args);
  name == RESUME ? OnResume() : OnRetry();
  return OfflineState::Event(LOAD_LOCATION, args);
}

}  // namespace app
