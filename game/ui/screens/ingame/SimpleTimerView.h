#pragma once
#include "engine/ui/Label.h"

namespace ui {

// The seconds that are left of a fight, where it has an end. The tower tells them beside its floor.
class SimpleTimerView : public engine::Component {
 public:
  static void Describe(engine::Description<SimpleTimerView>& d);
  void Refresh();
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Label> timer;
  int shown = -1;
};

}  // namespace ui
