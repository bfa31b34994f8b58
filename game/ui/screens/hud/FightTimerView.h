#pragma once
#include "engine/ui/Label.h"

namespace ui {

// The seconds left in a fight with a time limit. In the tower they are shown next to the floor instead.
class FightTimerView : public engine::Component {
 public:
  static void Describe(engine::Description<FightTimerView>& d);
  void Refresh();
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Label> timer;
  int shown = -1;
};

}  // namespace ui
