#pragma once
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

class Stage;

// Opens the stage, and controls the monster and the item on it.
class StagePanel : public DeveloperPanel {
 public:
  StagePanel() : DeveloperPanel("Stage", engine::Key::F10) {}

 protected:
  void Show() override;

 private:
  void ShowMonsters(Stage& stage);
  void ShowItems(Stage& stage);

  int monster = -1, item = -1;  // indexes of the last ones chosen
};

}  // namespace devtools
