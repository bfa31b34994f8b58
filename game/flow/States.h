#pragma once
#include "game/flow/StateRow.h"

namespace flow {

// The states of the game, from its start to the result of a fight, and what leads from one to another
extern const std::vector<StateRow> stateRows;

}  // namespace flow
