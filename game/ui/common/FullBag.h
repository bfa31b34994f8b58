#pragma once
#include <functional>

namespace ui {

// Call this before the hero gets gear from the tower. If the bag has no room for all of it, the rest will be sold. Then
// this asks the player whether to go ahead.
void AskIfBagIsTooFull(bool hasRoom, std::function<void()> proceed);

}  // namespace ui
