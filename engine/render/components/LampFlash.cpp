/*
 * Adds a lamp while the inherited timing leaves it any strength.
 */
#include "engine/render/components/LampFlash.h"

#include "engine/scene/Description.h"

namespace engine {

void LampFlash::Describe(Description<LampFlash>& d) {
  d.Inherit<TimedEffect>();
  FIELDS(colour, strength, radius);
}

void LampFlash::Draw(DrawList& list) {
  const float currentStrength = strength * Current().strength;
  // Lamps are chosen by distance alone, so a spent flash could displace a visible one.
  if (currentStrength > 0) list.lamps.push_back({Owner().Position(), colour, currentStrength, radius});
}

}  // namespace engine
