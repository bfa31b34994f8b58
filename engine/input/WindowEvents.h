#pragma once
#include "engine/render/device/Window.h"

namespace engine {

// Passes on what the player and the desktop have done to the window since the last time. True if the desktop has: it
// may have lost the picture. Alt and Enter let it fill the screen, and no more.
bool ReadWindowEvents(Window& window);

}  // namespace engine
