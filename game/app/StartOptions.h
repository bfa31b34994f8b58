#pragma once
#include <optional>

#include "game/config/PlayerClass.h"

namespace app {

// Who wants to be in the dungeon at once says where, and as whom.
struct StartOptions {
  std::optional<int> dungeon;  // counted from 1, as the player sees it
  config::PlayerClass hero = config::PlayerClass::Dwarf;
  std::optional<int> level;  // of the hero; left out: that of the dungeon's monsters
};

}  // namespace app
