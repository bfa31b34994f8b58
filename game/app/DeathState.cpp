/*
 * Runs the time after a death as a routine: the screen appears after 2 real seconds, and
 * LOAD_LOCATION follows 6 seconds later, 8 after entry. The button sends the same event sooner.
 * END_GAME instead unloads the level and changes to LoginState from the callback.
 */
#include "game/app/DeathState.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/ui/framework/GuiManager.h"

namespace app {

DeathState::DeathState() {
  Bind<DeathState>({{END_GAME_BUTTON, &DeathState::OnEndGame}});
}

std::string DeathState::Enter(const std::string& prevState, const std::any& args) {
  showing.emplace(ShowAndGoOn(*App::Instance(), this));
  return GameExitState::Enter(prevState, args);
}

// The state lives as long as the application root, which hosts this.
engine::Routine DeathState::ShowAndGoOn(engine::Component&, DeathState* self) {
  co_await engine::RealSeconds(2);
  App::Game().Gui()->ShowDeath();
  co_await engine::RealSeconds(6);
  self->Parent().Event(LOAD_LOCATION);
}

std::string DeathState::Exit(const std::string&, const std::any&) {
  // Without this, leaving early by the button would let the routine send LOAD_LOCATION again
  // during a later state.
  showing->Stop();
  App::Game().Gui()->HideResult();
  return {};
}

std::string DeathState::Event(const std::string& name, const std::any& args) {
  if (name != END_GAME) return GameExitState::Event(name, args);
  App::Game().UnloadLevel([this] { Parent().ChangeState("LoginState"); });
  return {};
}

}  // namespace app
