#pragma once
#include <deque>
#include <string>

#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Begins anew at any lesson, and tells what the lessons have heard last.
class TutorialTestingTools : public DeveloperPanel {
 public:
  TutorialTestingTools() : DeveloperPanel("Tutorial", engine::Key::F11) {}
  void OnStart() override;

 protected:
  void Show() override;

 private:
  void Tell(std::string what);

  bool isCustomLevel = false;
  int customLevel = 50;
  std::deque<std::string> history;  // the newest first
};

}  // namespace devtools
