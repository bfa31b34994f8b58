#pragma once
#include "engine/ui/Icon.h"
#include "game/ui/windows/View.h"

namespace ui {

// The frame around all screens between runs. At the top are the hero's money and a few buttons, at the bottom are
// buttons for the hall, the equipment, the inventory and the skills. The button of the current screen is highlighted.
// Screens without a button, such as the shop, belong to the hall.
//
// Players can leave a screen in two ways. While a run is going on, they lead here:
//
//                          from equipment, inventory and skills    from other screens
//   Button in the corner   to the run                              to the run
//   Escape                 to the run                              to the hall
//
// Without a run, both always lead to the hall.
class ScreenFrame : public View {
 public:
  static void Describe(engine::Description<ScreenFrame>& d);
  void OnCreate() override;
  void ShowSettings();
  void ShowQuests();
  void Leave();  // for the button in the corner

 private:
  void OnEscape();
  void Refresh() override;
  void RefreshFooter();

  engine::Ref<engine::Element> header;                             // the hero's money
  engine::Ref<engine::Object> settings, quests;                    // buttons at the top right, only in the hall
  engine::Ref<engine::Object> corner;                              // the button that takes their place elsewhere
  engine::Ref<engine::Icon> wayOut;                                // its icon
  engine::Ref<engine::Object> hall, equipment, inventory, skills;  // the buttons at the bottom
};

}  // namespace ui
