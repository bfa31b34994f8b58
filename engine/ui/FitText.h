#pragma once
#include "engine/ui/TextBlock.h"

namespace engine {

// Returns the style in which a text fits into an area. This is the style it already has, unless it is too wide. Then:
// 1. The text shrinks, down to 80 %.
// 2. If that isn't enough, it also wraps, to as many lines as there is room for.
// 3. If there is still too much text, it ends in "…".
//
// For example, "Next dungeon" shrinks a little in an area that is 10 % too narrow. If the area has only 60 % of the
// width, the text has two lines. If the area is also too low for two lines, the player sees "Next d…".
TextStyle StyleToFit(const TextBlock& text, Vector2 area);

}  // namespace engine
