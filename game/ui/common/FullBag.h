#pragma once
#include <functional>

namespace ui {

// Call this before the hero climbs or skips this many floors of the tower. If the bag has no room for all the gear that
// they pay, the rest will be sold. Then this asks the player whether to go ahead.
void AskIfBagIsTooFull(int floors, std::function<void()> proceed);

}  // namespace ui
