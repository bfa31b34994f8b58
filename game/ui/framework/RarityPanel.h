#pragma once
#include "engine/ui/Panel.h"
#include "game/config/Rarity.h"

namespace ui {

// Gives a panel that tells of a thing the colours of its rarity. Its style is Thing.
void ShowRarity(engine::Panel& panel, config::RarityEnum rarity);

}  // namespace ui
