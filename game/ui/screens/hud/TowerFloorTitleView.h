#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"

namespace ui {

// The current floor of the tower and the time left. Hidden outside the tower.
class TowerFloorTitleView : public engine::Component {
 public:
  static void Describe(engine::Description<TowerFloorTitleView>& d);
  void Refresh();
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Label> floorTitle, timer;
  engine::Ref<engine::Bar> slider;
  int shown = -1;  // seconds
};

}  // namespace ui
