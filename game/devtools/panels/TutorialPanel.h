#pragma once
#include <deque>
#include <string>

#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Restarts the tutorial at any lesson, and shows the latest events that the lessons have received.
class TutorialPanel : public DeveloperPanel {
 public:
  TutorialPanel() : DeveloperPanel("Tutorial", engine::Key::F11) {}
  void OnStart() override;

 protected:
  void Show() override;

 private:
  void AddToHistory(std::string entry);

  bool isCustomLevel = false;
  int customLevel = 50;
  std::deque<std::string> history;  // newest first
};

}  // namespace devtools
