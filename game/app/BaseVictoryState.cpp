/*
 * Shows the victory screen with its sound on entry and hides it on exit. The three choices go to
 * hooks of the subclass. These return nothing, so a hook that wants to leave the state has to send
 * an event itself, as BossVictoryState does.
 */
#include "game/app/BaseVictoryState.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/presentation/SoundHandler.h"
#include "game/ui/framework/GuiManager.h"

namespace app {

BaseVictoryState::BaseVictoryState() {
  BindEvents({SELECT, NEXT, CLOSE});
}

std::string BaseVictoryState::Enter(const std::string& prevState, const std::any& args) {
  App::Game().Gui()->ShowVictoryScreen();
  App::Sound().RaiseEvent("BossWin_OnShow");
  return OfflineState::Enter(prevState, args);
}

std::string BaseVictoryState::Exit(const std::string&, const std::any&) {
  App::Game().Gui()->HideResult();
  return {};
}

std::string BaseVictoryState::Event(const std::string& name, const std::any& args) {
  if (name == CLOSE)
    OnClose();
  else if (name == SELECT)
    OnSelect();
  else if (name == NEXT)
    OnNext();
  else
    return OfflineState::Event(name, args);
  return {};
}

}  // namespace app
