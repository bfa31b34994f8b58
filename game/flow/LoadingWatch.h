#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/app/Events.h"
#include "game/loading/LoadingInterface.h"

namespace flow {

// Watches what the game is loading: shows the progress, sends an event at the end, and handles errors.
class LoadingWatch {
 public:
  engine::Ref<loading::LoadingInterface> Screen;  // the loading screen

  // Shows the progress of this module on the loading screen. If the module fails, that calls `HandleError`.
  void Show(const std::shared_ptr<loading::ILoadableGameModule>& module);
  void SendWhenLoaded(app::Event event);  // sends the event when the current loading queue has completed

  // Call when something can't be loaded. The game doesn't go on from there:
  // - If it was started directly in a fight, it quits with the error.
  // - If it uses data tables from a server, they may be the cause. Then the game restarts by itself.
  // - Otherwise, the player sees the error, and can restart the game.
  void HandleError(const std::string& error);
  const std::string& ShownError() const { return shownError; }  // the error that the player sees; empty if none

 private:
  std::string shownError;
  engine::Connection loaded, failed;
};

// The label with the error that the player sees
class FaultText : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace flow
