#pragma once
#include <vector>

#include "game/devtools/panels/DeveloperPanel.h"

namespace world {
class RoomItem;
}

namespace devtools {

// Marks the breakable items in the hero's room, green if intact and red if broken, and breaks them with a button or the
// key W.
class ThingsPanel : public DeveloperPanel {
 public:
  ThingsPanel() : DeveloperPanel("Things", engine::Key::F7) {}
  void OnUpdate() override;

 protected:
  void Show() override;

 private:
  static std::vector<world::RoomItem*> Find();
  static void Break();
};

}  // namespace devtools
