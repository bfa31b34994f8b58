#pragma once
#include <functional>

namespace ui {

// With a full inventory, any gear that the hero wins is sold. In that case, asks the player whether to go ahead.
void AskIfInventoryIsFull(const char* question, std::function<void()> proceed);

}  // namespace ui
