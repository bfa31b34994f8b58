#pragma once
#include <functional>
#include <vector>

#include "game/config/Rarity.h"

namespace ui {

// Call this before the hero wins gear of these rarities. If the bag has no room for all of it, the rest will be sold.
// Then this asks the player whether to go ahead.
void AskIfBagIsTooFull(const std::vector<config::RarityEnum>& gear, std::function<void()> proceed);

}  // namespace ui
