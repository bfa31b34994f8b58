#pragma once
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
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

// The notifications on the dungeon screen:
//  - Objects that the hero can use, such as chests. Each kind has a button with the number of these objects in the
//    hero's room. Pressing it uses one of them.
//  - The hero's buffs, with the time left.
class NotificationsView : public View {
 public:
  static void Describe(engine::Description<NotificationsView>& d);
  void AddObject(world::InteractiveRoomItem& object);
  void RemoveObject(world::InteractiveRoomItem& object);
  void AddBuff(const combat::BuffEffect& effect);
  void RemoveAll();  // objects and buffs

  std::vector<engine::Ref<world::InteractiveRoomItem>> Objects() const { return near; }
  void Press(const std::string& kindName);  // uses the first object of this kind

 private:
  void Refresh() override;

  std::vector<engine::Ref<world::InteractiveRoomItem>> near;
  std::vector<engine::Ref<engine::Button>> notices;  // the buttons for objects, one per `InteractiveType`
  engine::Ref<BuffNotificationView> buff;            // template for all buffs
};

}  // namespace ui
