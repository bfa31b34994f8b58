#pragma once
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

class Stage;

// Leads onto the stage, and tells who stands there what to do.
class SoundTestingTools : public DeveloperPanel {
 public:
  SoundTestingTools() : DeveloperPanel("Stage", engine::Key::F10) {}

 protected:
  void Show() override;

 private:
  void ShowMonsters(Stage& stage);
  void ShowThings(Stage& stage);

  int monster = -1, thing = -1;  // that was chosen last
};

}  // namespace devtools
