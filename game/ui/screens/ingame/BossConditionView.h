#pragma once
#include "engine/core/Ref.h"

namespace creatures {
class BaseMonster;
}

namespace ui {

// The boss's life; shown where one is fought.
class BossConditionView {
 public:
  void Refresh(bool isActive);  // with the level's boss
  void Refresh(bool isActive, creatures::BaseMonster* boss);

  bool IsActive() const { return isActive; }
  creatures::BaseMonster* Boss() const { return boss.Get(); }

 private:
  bool isActive = false;
  engine::Ref<creatures::BaseMonster> boss;
};

}  // namespace ui
