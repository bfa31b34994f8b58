#pragma once
#include <optional>

#include "game/config/LevelClass.h"
#include "game/config/PlayerClass.h"

namespace app {

// Who wants to be in the dungeon at once says where, and as whom. Such a hero is made for this start only.
struct StartOptions {
  std::optional<int> dungeon;                     // counted from 1, as the player sees it; so are the next
  std::optional<int> tower, maze, portal, arena;  // a floor, a boss or an opponent, in place of the dungeon
  std::optional<config::PlayerClass> hero;
  std::optional<int> level;  // of the hero; left out: that of the monsters

  std::optional<config::LevelClass> floor;  // a floor of this kind, only to be looked at
  bool glimpse = false;                     // just for a moment

  bool IsStraightIn() const { return dungeon || tower || maze || portal || arena || level || floor; }
};

}  // namespace app
