#pragma once
#include "game/ui/framework/View.h"

namespace ui {

// Marks the way to the bag while it holds gear that came since the player was there, and that he hasn't looked at.
class NewItemsNotificationGUI : public View {
 public:
  static void Describe(engine::Description<NewItemsNotificationGUI>& d);
  void OnCreate() override;

 private:
  void FollowBag();
  void Refresh() override;

  engine::Ref<engine::Object> badge;
  bool isNews = true;  // until the player has been there
  engine::Connection gearChanged, newsChanged;
};

}  // namespace ui
