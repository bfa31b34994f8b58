#pragma once
#include <memory>

#include "game/devtools/panels/DeveloperPanel.h"
#include "services/Answer.h"

namespace devtools {

class OrderedServer;

// Orders what store, videos, offer wall and game server answer, and shows what they were told.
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

  std::unique_ptr<OrderedServer> server;  // none while the game's own answers as it likes
  bool isSure = false;                    // that all data shall go
};

}  // namespace devtools
