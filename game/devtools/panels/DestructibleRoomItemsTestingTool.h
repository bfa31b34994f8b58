#pragma once
#include <vector>

#include "game/devtools/panels/DeveloperPanel.h"

namespace world {
class RoomItem;
}

namespace devtools {

// Marks what can be broken in the hero's room, and breaks it: W does it as well. Green things still stand, red ones are
// broken.
class DestructibleRoomItemsTestingTool : public DeveloperPanel {
 public:
  DestructibleRoomItemsTestingTool() : DeveloperPanel("Things", engine::Key::F7) {}
  void OnUpdate() override;

 protected:
  void Show() override;

 private:
  static std::vector<world::RoomItem*> Find();
  static void Break();
};

}  // namespace devtools
