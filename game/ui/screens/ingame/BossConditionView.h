#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Label.h"

namespace creatures {
class BaseMonster;
}

namespace ui {

// The boss's name, level and life; shown where one is fought.
class BossConditionView : public engine::Component {
 public:
  static void Describe(engine::Description<BossConditionView>& d);
  void Refresh(bool isActive);  // with the level's boss
  void Refresh(bool isActive, creatures::BaseMonster* boss);
  void OnLateUpdate() override;

 private:
  engine::Ref<creatures::BaseMonster> boss;
  engine::Ref<engine::Label> bossName, bossLevel;
  engine::Ref<engine::Bar> bossProgress;
};

}  // namespace ui
