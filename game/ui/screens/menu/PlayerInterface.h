#pragma once
#include "engine/ui/Icon.h"
#include "game/ui/windows/View.h"

namespace ui {

// The frame around every screen between runs: the hero's money at the top, and buttons for the main screens at the
// bottom. The button of the current screen is highlighted; all screens without a button count as part of the hall.
class PlayerInterface : public View {
 public:
  static void Describe(engine::Description<PlayerInterface>& d);
  void OnCreate() override;
  void ShowSettings();
  void ShowQuests();
  void Leave();  // back to the hall, or straight into the dungeon if a run is still going on

 private:
  void StepBack();
  void Refresh() override;
  void RefreshFooter();

  engine::Ref<engine::Object> gap;  // room for the hall's battle button
  engine::Ref<engine::Element> header;
  // The hall has `settings` and `quests`. Other screens have `corner` instead, the way back.
  engine::Ref<engine::Object> corner, settings, quests;
  engine::Ref<engine::Icon> wayOut;
  engine::Ref<engine::Object> hall, equipment, inventory, skills;
};

}  // namespace ui
