#pragma once
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Gives the hero gold, skill points, levels and crafting materials, or takes them away.
class CraftPanel : public DeveloperPanel {
 public:
  CraftPanel() : DeveloperPanel("Craft", engine::Key::F4) {}

 protected:
  void Show() override;
};

}  // namespace devtools
