#pragma once
#include "engine/core/Colour.h"
#include "game/config/Rarity.h"

namespace presentation {

// The colours by which the player knows a rarity, wherever it shows.
struct RarityLook {
  engine::Colour edge, top, bottom;  // of a cell
  engine::Colour panel;              // at the top of one that tells of the thing
  engine::Colour word;
};

const RarityLook& LookOf(config::RarityEnum rarity);

}  // namespace presentation
