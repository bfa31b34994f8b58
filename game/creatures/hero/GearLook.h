#pragma once
#include "engine/render/shapes/ModelSource.h"
#include "game/config/GearType.h"

// Each gear look is modelled as a complete hero, for example content/models/heroes/dwarf/3a.txt. Jewellery is in
// heroes/any: every hero can wear it, but it isn't shown on them.
namespace creatures {

// The slot whose gear covers this part of the hero.
config::GearTypeEnum SlotOf(const engine::ModelSource& look, int part);

// The gear of one slot without the hero, centred on the origin. Held items stand upright.
engine::ModelSource ExtractGear(const engine::ModelSource& look, config::GearTypeEnum slot);

}  // namespace creatures
