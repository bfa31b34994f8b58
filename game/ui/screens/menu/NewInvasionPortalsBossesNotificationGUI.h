#pragma once
#include "game/ui/framework/View.h"

namespace ui {

// Marks the way to the portals while bosses wait there whom the player has not seen.
class NewInvasionPortalsBossesNotificationGUI : public View {
 public:
  static void Describe(engine::Description<NewInvasionPortalsBossesNotificationGUI>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  engine::Ref<engine::Object> badge;
};

}  // namespace ui
