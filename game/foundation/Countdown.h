#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/DateTime.h"
#include "engine/scene/Routine.h"
#include "game/foundation/Observable.h"

namespace foundation {

// Updates `cooldown` with the seconds left until `endTimestamp` (Unix seconds): immediately, then every second down to
// 0. One second later, calls `doOnComplete`, unless the routine has been stopped. If the timestamp is in the past,
// nothing happens at all. `clock` and `cooldown` must outlive the routine, which ends with the host's object.
engine::Routine StartTimer(engine::Component& host, const engine::Clock* clock, Observable<int64_t>* cooldown,
                           int64_t endTimestamp, std::function<void()> doOnComplete = {});

}  // namespace foundation
