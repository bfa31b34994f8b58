#pragma once
#include "engine/render/shapes/ModelSource.h"
#include "game/config/GearType.h"

// Divides the look of a hero into pieces of gear.
//
// Gear isn't modelled alone: a look, such as content/models/heroes/dwarf/3a.txt, is a complete hero with all gear of
// one kind. Each of its parts belongs to the gear of one slot. This includes the hero's own body: the head, for
// example, belongs to the helmet, so that both always come from the same look.
//
// Jewellery is in heroes/any: every hero can wear it, but it isn't shown on them.
namespace creatures {

config::GearTypeEnum SlotOf(const engine::ModelSource& look, int part);

// Returns the gear of one slot without the hero's body, for example to show it in a shop. Its centre is at the origin.
engine::ModelSource ExtractGear(const engine::ModelSource& look, config::GearTypeEnum slot);

}  // namespace creatures
