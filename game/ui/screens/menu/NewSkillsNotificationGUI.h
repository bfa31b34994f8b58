#pragma once
#include "game/ui/framework/View.h"

namespace ui {

// Marks the way to the skills once the hero has reached a level, until the player has been there.
class NewSkillsNotificationGUI : public View {
 public:
  static void Describe(engine::Description<NewSkillsNotificationGUI>& d);
  void OnCreate() override;

 private:
  void Refresh() override;

  engine::Ref<engine::Object> badge;
  bool isNews = false;
};

}  // namespace ui
