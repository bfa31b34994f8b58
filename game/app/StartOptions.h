#pragma once
#include <optional>

#include "game/config/PlayerClass.h"
#include "game/config/Theme.h"

namespace app {

// Options for starting directly in a dungeon: which one, and with which hero. This hero only exists until the program
// exits.
struct StartOptions {
  std::optional<int> dungeon;                     // counts from 1, as do the next ones
  std::optional<int> tower, maze, portal, arena;  // a floor, boss or opponent, instead of a dungeon
  std::optional<config::PlayerClass> hero;
  std::optional<int> level;  // hero level; by default, the level of the monsters

  std::optional<config::Theme> emptyDungeon;  // just shows an empty dungeon with this theme
  bool quitAfterPicture = false;              // quits once that dungeon is ready for a picture

  // Also true if just an empty dungeon is shown. Either way, the game has no account and saves nothing.
  bool StartsInFight() const { return dungeon || tower || maze || portal || arena || level || emptyDungeon; }
};

}  // namespace app
