#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"

namespace ui {

// The boss's name, level and health, shown during boss fights.
class BossLifeView : public engine::Component {
 public:
  static void Describe(engine::Description<BossLifeView>& d);
  void Refresh(bool isActive);
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Label> bossName, bossLevel;
  engine::Ref<engine::Bar> bossProgress;
};

}  // namespace ui
