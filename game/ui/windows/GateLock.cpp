/*
 * Keeps no lock state: both answers come from AccessTo at the moment of asking, so they agree with
 * each other.
 */
#include "game/ui/windows/GateLock.h"

#include "engine/scene/Description.h"
#include "game/ui/windows/Places.h"

namespace ui {

void GateLock::Describe(engine::Description<GateLock>& d) {
  FIELDS(gate);
}

bool GateLock::Interactable() const {
  return AccessTo(gate).IsOpen();
}

std::string GateLock::DisabledReason() const {
  return AccessTo(gate).WhyNot();
}

}  // namespace ui
