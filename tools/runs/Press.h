#pragma once
#include <string>

#include "engine/core/Vector.h"

namespace runs {

// A player of that level presses whatever looks as if it could be pressed, in each screen and window, of which he
// leaves a picture in build/gallery. What doesn't answer is an error.
std::string PressAll(int level, const std::string& language, engine::Vector2 window);

}  // namespace runs
