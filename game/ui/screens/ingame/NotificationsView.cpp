#include "game/ui/screens/ingame/NotificationsView.h"

#include <algorithm>

namespace ui {

void NotificationsView::ShowInteractiveItemNearNotification(world::InteractiveRoomItem& item) {
  if (std::ranges::find(near, &item) == near.end()) near.push_back(item);
}

void NotificationsView::HideInteractiveItemNearNotification(world::InteractiveRoomItem& item) {
  std::erase(near, &item);
}

}  // namespace ui
