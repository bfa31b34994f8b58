#include "engine/scene/Routine.h"

#include "engine/scene/RoutineState.h"

namespace engine {

void Routine::Stop() {
  state->End();
}

}  // namespace engine
