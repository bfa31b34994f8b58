#pragma once
#include "game/app/BaseVictoryState.h"

namespace app {

// The boss of a dungeon is dead, and the next dungeon is open.
class BossVictoryState : public BaseVictoryState {
 protected:
  void OnNext() override;
  void OnClose() override;  // back into the same dungeon
  void OnSelect() override {}
};

}  // namespace app
