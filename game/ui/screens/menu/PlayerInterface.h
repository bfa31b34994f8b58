#pragma once
#include "engine/ui/Icon.h"
#include "game/ui/windows/View.h"

namespace ui {

// What stands round every screen between the runs: the hero's purse above, and below the way to the main screens. The
// one that is open is lit; all others count as the hall's.
class PlayerInterface : public View {
 public:
  static void Describe(engine::Description<PlayerInterface>& d);
  void OnCreate() override;
  void ShowSettings();
  void ShowQuests();
  void Leave();  // a screen for the hall, or at once for the dungeon in which the hero still stands

 private:
  void StepBack();
  void Refresh() override;
  void RefreshFooter();

  engine::Ref<engine::Object> gap;  // where the hall has its battle button
  engine::Ref<engine::Element> header;
  engine::Ref<engine::Object> corner, settings, quests;  // the hall has the others where its screens lead back
  engine::Ref<engine::Icon> wayOut;
  engine::Ref<engine::Object> hall, equipment, inventory, skills;
};

}  // namespace ui
