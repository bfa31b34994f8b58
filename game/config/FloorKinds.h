#pragma once
#include "game/config/LevelClass.h"

namespace config {

// The kinds of location that have rooms for a floor to walk through.
inline constexpr LevelClass floorKinds[] = {LevelClass::Mineshaft, LevelClass::Catacomb, LevelClass::Sewers,
                                            LevelClass::IceCave};

}  // namespace config
