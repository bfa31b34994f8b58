#pragma once
#include "game/flow/StateRow.h"

namespace flow {

extern const std::vector<StateRow> stateRows;

}  // namespace flow
