#pragma once
#include "game/config/LevelClass.h"

namespace config {

// The kinds of location that have rooms for a floor to walk through.
inline constexpr LevelClass floorKinds[] = {LevelClass::Mineshaft, LevelClass::Catacomb, LevelClass::Sewers,
                                            LevelClass::IceCave, LevelClass::Plains};

// Instead of walls: what is wall in a room's drawing is water there, and its doors are bridges.
constexpr bool HasRivers(LevelClass kind) {
  return kind == LevelClass::Plains;
}

}  // namespace config
