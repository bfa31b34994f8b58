#pragma once
#include "game/devtools/panels/DeveloperPanel.h"

namespace devtools {

// Dresses the hero in any look that gear can have, a slot at a time. What he wore is gone. A look that the tables lack
// is red.
class TiersTestingTools : public DeveloperPanel {
 public:
  TiersTestingTools() : DeveloperPanel("Tiers", engine::Key::F5) {}

 protected:
  void Show() override;
};

}  // namespace devtools
