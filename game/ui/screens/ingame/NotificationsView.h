#pragma once
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/ui/controls/DoubleTap.h"
#include "game/ui/windows/View.h"
#include "game/world/items/InteractiveRoomItem.h"

namespace combat {
struct BuffEffect;
}

namespace ui {

// The remaining time of a buff, in seconds. It counts down and disappears on its own. The time also runs while another
// screen covers the dungeon.
class BuffNotificationView : public engine::Component {
 public:
  static void Describe(engine::Description<BuffNotificationView>& d);
  void Show(float duration);  // in seconds, from now on; 0 removes the buff
  void OnUpdate() override;

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> count;
  double end = 0;  // game time at which the buff ends
  int shown = -1;  // seconds
};

// The notifications on the dungeon screen: interactive objects near the hero, counted by kind, and the hero's buffs.
// Pressing the notification of an object uses the object.
class NotificationsView : public View {
 public:
  static void Describe(engine::Description<NotificationsView>& d);
  void ShowInteractiveItemNearNotification(world::InteractiveRoomItem& item);
  void HideInteractiveItemNearNotification(world::InteractiveRoomItem& item);
  void HideAllInteractiveItemNearNotifications();  // also removes all buffs
  void ShowBuffEffectNotification(const combat::BuffEffect& effect);

  const std::vector<engine::Ref<world::InteractiveRoomItem>>& Near() const { return near; }
  void Press(const std::string& kindName);  // uses the object of this kind that was found first

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Refresh() override;
  void ReportAction(const char* action) const;  // to the tutorial, while a lesson waits for an interactive object

  std::vector<engine::Ref<world::InteractiveRoomItem>> near;
  std::vector<engine::Connection> uses;              // to the objects in `near`; cleared once that is empty
  std::vector<engine::Ref<engine::Button>> notices;  // one per `InteractiveType`
  engine::Ref<BuffNotificationView> buff;            // template for all buffs
  DoubleTap taps;                                    // the next notice moves up to where one was pressed
};

}  // namespace ui
