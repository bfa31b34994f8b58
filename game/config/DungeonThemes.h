#pragma once
#include "game/config/Theme.h"

namespace config {

// The themes that a dungeon can have.
inline constexpr Theme dungeonThemes[] = {Theme::Mineshaft,    Theme::Catacomb,     Theme::Sewers,
                                          Theme::IceCave,      Theme::EmberDelve,   Theme::Ossuary,
                                          Theme::SunkenMarket, Theme::OldMineshaft, Theme::Plains};

// True if the theme has rivers instead of walls: wall cells in a room's blueprint become water, and doors become
// bridges.
constexpr bool HasRivers(Theme theme) {
  return theme == Theme::Plains || theme == Theme::SunkenMarket;
}

}  // namespace config
