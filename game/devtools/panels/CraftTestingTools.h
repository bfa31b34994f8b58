#pragma once
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Gives the hero gold, points, levels and whatever he makes things of, or takes all of it away.
class CraftTestingTools : public DeveloperPanel {
 public:
  CraftTestingTools() : DeveloperPanel("Craft", engine::Key::F4) {}

 protected:
  void Show() override;
};

}  // namespace devtools
