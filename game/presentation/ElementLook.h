#pragma once
#include "engine/core/Colour.h"
#include "game/config/DamageType.h"

namespace presentation {

// The colours that stand for an element in the interface.
struct ElementLook {
  engine::Colour edge, top, bottom;
};

const ElementLook& LookOf(config::DamageType element);

}  // namespace presentation
