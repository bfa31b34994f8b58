/*
 * Throws a logic_error on retry, so defeat_retry must not reach this state.
 */
#include "game/app/DefeatedByBossState.h"

#include <stdexcept>

namespace app {

void DefeatedByBossState::OnRetry() {
  throw std::logic_error("A dungeon's boss cannot be fought again without the dungeon");
}

}  // namespace app
