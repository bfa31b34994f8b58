/*
 * Takes the hero from the loading screen into the fight and, from states that allow it, back to
 * the login. Entering the loading state prepares the hero and starts the queue; the state then
 * waits for the level's event, which leads to GameState. That state shows the ingame interface for
 * as long as it is current.
 */
#include "game/app/GameStates.h"

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/ModuleLoadingQueue.h"
#include "game/app/StartHero.h"
#include "game/model/Data2.h"
#include "game/presentation/MusicManager.h"
#include "game/ui/framework/GuiManager.h"

namespace app {

std::string LocationLoadingState::Enter(const std::string&, const std::any&) {
  const auto queue = std::make_shared<ModuleLoadingQueue>();
  App::ShowLoading(queue);
  model::Character& hero = App::Data().Player().GetSelectedCharacter();
  hero.CurrentScrolls = 0;
  PutOnBetterGear(hero);
  // LoadLevel throws if no location is set. The loading screen is already up by then, so the error
  // is reported there.
  try {
    App::Game().UnloadLevel();
    App::Game().LoadLevel(queue);
  } catch (const std::exception& error) {
    App::FailLoading(error.what());
  }
  return {};
}

// The level tells of its end before the queue does, so that the fight is there when the loading screen goes.
std::string LocationLoadingState::Event(const std::string& name, const std::any& args) {
  if (name == ON_LOCATION_LOADING_COMPLETE) return "GameState";
  return State::Event(name, args);
}

std::string GameState::Enter(const std::string& prevState, const std::any& args) {
  App::Game().Gui()->ShowIngame();
  return OfflineState::Enter(prevState, args);
}

std::string GameState::Exit(const std::string&, const std::any&) {
  App::Game().Gui()->HideIngame();
  return {};
}

// Called by OfflineState::Enter, so a fight gets battle music instead of the menu's.
void GameState::PlayMusic() {
  presentation::MusicManager::PlayBattleMusic();
}

GameExitState::GameExitState() {
  Bind<GameExitState>({{RETURN_TO_LOGIN_BUTTON, &GameExitState::OnReturnToLogin}});
}

std::string GameExitState::Event(const std::string& name, const std::any& args) {
  if (name != RETURN_TO_LOGIN) return OfflineState::Event(name, args);
  // The state only changes once the callback runs. The empty result below keeps the machine from
  // making a change of its own.
  App::Game().UnloadLevel([this] { Parent().ChangeState("LoginState"); });
  return {};
}

}  // namespace app
