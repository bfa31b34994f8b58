#pragma once
#include <string>

#include "engine/core/Vector.h"

namespace runs {

// Presses everything that looks as if it could be pressed, in each screen and window of a player of this level. Saves a
// screenshot of each in build/gallery. Anything that doesn't respond is an error.
std::string PressAll(int level, const std::string& language, engine::Vector2 window);

}  // namespace runs
