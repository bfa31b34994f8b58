#pragma once
#include <memory>
#include <string>

#include "game/app/AppContext.h"
#include "game/flow/Presence.h"

namespace loading {
class ILoadableGameModule;
}

namespace flow {

// Creates the game's services, then runs its state machine. Attached to the same object as `App`.
class GameFlow : public engine::Component, public app::NeedsAppContext {
 public:
  static GameFlow& Instance();
  void Init(app::AppContext& value) override { context = &value; }  // called first, when the scene has been created
  void AppInit();                                                   // starts the game
  void OnLateUpdate() override;

  // Shows the progress of this module on the loading screen. Calls `FailLoading` if it fails.
  void ShowLoading(const std::shared_ptr<loading::ILoadableGameModule>& module);
  void SendWhenLoaded(const char* event);  // sends the event when the current loading queue has completed
  // Tries again if that may help. Otherwise, the player sees the error. A game started directly in a fight always quits
  // with the error.
  void FailLoading(const std::string& error);
  const std::string& LoadingError() const { return loadingError; }  // the error that the player sees; empty if none

  void ListenToFights();  // subscribes to the session's fight events

 private:
  void ListenToServer();
  engine::Routine CheckForTextUpdates();

  app::AppContext* context = nullptr;
  Presence presence{*this};
  std::string loadingError;
  engine::Connection loaded, loadingFailed;  // to the module that is being loaded
};

// Shows the error that stopped the game.
class FaultText : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace flow
