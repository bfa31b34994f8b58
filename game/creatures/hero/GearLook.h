#pragma once
#include "engine/render/shapes/Figure.h"
#include "game/config/GearType.h"

// Each look of the heroes' gear is a whole figure: content/models/heroes/dwarf/3a.txt. What any hero can wear, but
// nobody sees on them, lies in heroes/any.
namespace creatures {

// What covers a part of the figure.
config::GearTypeEnum SlotOf(const engine::Figure& look, int part);

// What the look has for a slot, without the hero in it. Its middle is the origin; what hands hold stands upright.
engine::Figure PieceOf(const engine::Figure& look, config::GearTypeEnum slot);

}  // namespace creatures
