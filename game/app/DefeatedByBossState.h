#pragma once
#include "game/app/BaseDefeatedByXState.h"

namespace app {

// The boss of a dungeon has won. The dungeon begins anew.
class DefeatedByBossState : public BaseDefeatedByXState {
 protected:
  void OnSelect() override {}
  void OnResume() override {}
  void OnRetry() override;  // there is no second try at the boss alone
};

}  // namespace app
