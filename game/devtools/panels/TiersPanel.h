#pragma once
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Equips the hero with any gear model, slot by slot. The gear worn before is lost. Models missing from the tables are
// red.
class TiersPanel : public DeveloperPanel {
 public:
  TiersPanel() : DeveloperPanel("Tiers", engine::Key::F5) {}

 protected:
  void Show() override;
};

}  // namespace devtools
