#pragma once
#include "engine/render/device/Window.h"

namespace engine {

// Handles all input and window events since the last call. Returns true after any window event, because the contents of
// the window may have been lost. Alt+Enter toggles full screen and does nothing else.
bool ReadWindowEvents(Window& window);

}  // namespace engine
