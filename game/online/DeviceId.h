#pragma once
#include <string>

namespace online {

// Tells the player's devices apart without revealing anything about them. 20 hexadecimal digits that stay the same as
// long as the game is installed.
std::string DeviceId();

}  // namespace online
