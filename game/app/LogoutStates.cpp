/*
 * Both states load the initial scene to start anew, one on entry and the other once the player
 * agrees.
 */
#include "game/app/LogoutStates.h"

#include "game/app/SceneLoaderWithCallbacks.h"

namespace app {

std::string ConnectionLostState::Enter(const std::string&, const std::any&) {
  SceneLoaderWithCallbacks::LoadConnectionLost();
  return {};
}

std::string ConnectionLostState::Event(const std::string& name, const std::any&) {
  // The base class isn't asked, so another lost connection doesn't enter this state again.
  if (name == SEND_REQUEST_SUCCESS) SceneLoaderWithCallbacks::LoadInit();
  return {};
}

std::string ReloadingState::Enter(const std::string&, const std::any&) {
  SceneLoaderWithCallbacks::LoadInit();
  return {};
}

}  // namespace app
