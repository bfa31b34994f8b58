#pragma once
#include "engine/core/Colour.h"
#include "game/config/DamageType.h"

namespace presentation {

// The colours by which the player knows the element of a skill.
struct ElementLook {
  engine::Colour edge, top, bottom;
};

const ElementLook& LookOf(config::DamageType element);

}  // namespace presentation
