#pragma once
#include <memory>

#include "game/devtools/panels/DeveloperPanel.h"
#include "services/SimulatedResult.h"

namespace devtools {

class ServerOverride;

// Decides how the store, videos and game server respond, and shows the state of other services.
class ServicesPanel : public DeveloperPanel {
 public:
  ServicesPanel();
  ~ServicesPanel() override;
  void OnDestroy() override;

 protected:
  void Show() override;

 private:
  void ShowServer();
  void ShowClearing();

  std::unique_ptr<ServerOverride> server;  // null as long as the game's own server isn't overridden
  bool isConfirming = false;               // the player is being asked whether to clear all data
};

}  // namespace devtools
