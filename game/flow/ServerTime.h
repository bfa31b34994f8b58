#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// Gives the time server a moment to respond. Call this before something that depends on the time, such as rewards for
// the time away. If the server doesn't respond, the device's clock is used.
engine::Routine WaitForServerTime(engine::Component& host);

}  // namespace flow
