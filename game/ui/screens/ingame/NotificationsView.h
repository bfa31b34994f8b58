#pragma once
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/ui/windows/View.h"
#include "game/world/things/InteractiveRoomItem.h"

namespace combat {
struct BuffEffect;
}

namespace ui {

// How long the hero still has a buff, to the second. It counts by itself, and goes when the time is over, which also
// runs while another screen lies before the dungeon.
class BuffNotificationView : public engine::Component {
 public:
  static void Describe(engine::Description<BuffNotificationView>& d);
  void Show(float duration);  // from now on; 0 ends it
  void OnUpdate() override;

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> count;
  double end = 0;  // of the buff, in game time
  int shown = -1;  // seconds
};

// The notices of the dungeon screen: the things in the room that the hero can use, counted by their kind, and his
// buffs. A press on the notice of a thing uses it.
class NotificationsView : public View {
 public:
  static void Describe(engine::Description<NotificationsView>& d);
  void ShowInteractiveItemNearNotification(world::InteractiveRoomItem& item);
  void HideInteractiveItemNearNotification(world::InteractiveRoomItem& item);
  void HideAllInteractiveItemNearNotifications();  // and no buff
  void ShowBuffEffectNotification(const combat::BuffEffect& buff);

  const std::vector<engine::Ref<world::InteractiveRoomItem>>& Near() const { return near; }
  void Press(const std::string& kind);  // uses the first that came

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Refresh() override;
  void Tell(const char* what) const;  // the lesson that waits for a thing

  std::vector<engine::Ref<world::InteractiveRoomItem>> near;
  std::vector<engine::Connection> uses;              // of those
  std::vector<engine::Ref<engine::Button>> notices;  // one for each kind
  engine::Ref<BuffNotificationView> buff;            // the pattern of all
};

}  // namespace ui
