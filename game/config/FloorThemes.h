#pragma once
#include "game/config/LevelClass.h"

namespace config {

// Themes whose rooms make up complete dungeon floors.
inline constexpr LevelClass floorThemes[] = {LevelClass::Mineshaft,    LevelClass::Catacomb,     LevelClass::Sewers,
                                             LevelClass::IceCave,      LevelClass::EmberDelve,   LevelClass::Ossuary,
                                             LevelClass::SunkenMarket, LevelClass::OldMineshaft, LevelClass::Plains};

// True if the theme has rivers instead of walls: wall cells in a room's blueprint become water, and doors become
// bridges.
constexpr bool HasRivers(LevelClass theme) {
  return theme == LevelClass::Plains || theme == LevelClass::SunkenMarket;
}

}  // namespace config
