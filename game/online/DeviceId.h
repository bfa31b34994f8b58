#pragma once
#include <string>

namespace online {

// Tells the player's devices apart, and nothing else about them: 20 digits, the same for as long as the game is
// installed.
std::string DeviceId();

}  // namespace online
