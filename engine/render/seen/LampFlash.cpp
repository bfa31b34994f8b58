/*
 * Adds a lamp at the object's place for as long as the strength that Timed gives is above zero.
 */
#include "engine/render/seen/LampFlash.h"

#include "engine/scene/Description.h"

namespace engine {

void LampFlash::Describe(Description<LampFlash>& d) {
  d.Inherit<Timed>();
  FIELDS(colour, strength, radius);
}

void LampFlash::Draw(DrawList& list) {
  const float shown = strength * Now().strength;
  if (shown > 0) list.lamps.push_back({Owner().Position(), colour, shown, radius});
}

}  // namespace engine
