#pragma once
#include "engine/core/Colour.h"
#include "game/config/Rarity.h"

namespace presentation {

// The colours that stand for a rarity, wherever it is shown.
struct RarityLook {
  engine::Colour edge, top, bottom;  // of an item's cell
  engine::Colour panel;              // header of the item's description
  engine::Colour text;
};

const RarityLook& LookOf(config::RarityEnum rarity);

}  // namespace presentation
