#pragma once
#include "game/config/InteractiveType.h"
#include "game/world/items/RoomItem.h"

namespace world {

// An item that the hero can use once. Then its lid opens, and its child "Particles" is switched off.
class InteractiveRoomItem : public RoomItem {
 public:
  InteractiveRoomItem() { effect = "effect/others/chest"; }
  static void Describe(engine::Description<InteractiveRoomItem>& d);
  config::InteractiveType Kind() const { return kind; }

  void OnClick();  // the player uses the item
  engine::Event<InteractiveRoomItem&> onActivate;

 protected:
  void OnDestroyItem() override;
  void OnRebuildItem() override;
  void PlaySound() override;

 private:
  config::InteractiveType kind{};
  engine::Ref<engine::Object> particles;
};

}  // namespace world
