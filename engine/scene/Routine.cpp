/*
 * Ends the routine behind a handle; repeated calls do nothing.
 */
#include "engine/scene/Routine.h"

namespace engine {

void Routine::Stop() {
  state->End();
}

}  // namespace engine
