#pragma once
#include <vector>

#include "engine/core/Ref.h"
#include "game/world/things/InteractiveRoomItem.h"

namespace ui {

// The notices of the dungeon screen. A tap on the notice of a thing that can be used uses it.
class NotificationsView {
 public:
  void ShowInteractiveItemNearNotification(world::InteractiveRoomItem& item);
  void HideInteractiveItemNearNotification(world::InteractiveRoomItem& item);
  void HideAllInteractiveItemNearNotifications() { near.clear(); }
  const std::vector<engine::Ref<world::InteractiveRoomItem>>& Near() const { return near; }

 private:
  std::vector<engine::Ref<world::InteractiveRoomItem>> near;
};

}  // namespace ui
