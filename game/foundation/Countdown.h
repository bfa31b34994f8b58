#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/DateTime.h"
#include "engine/scene/Routine.h"
#include "game/foundation/ModelItem.h"

namespace foundation {

// Updates `cooldown` with the seconds left until `endTimestamp` (Unix seconds): immediately, then every second down to
// 0. Calls `doOnComplete` one second later. If the timestamp is in the past, nothing happens at all. `clock` and
// `cooldown` must outlive the host's object, unless the routine is stopped earlier; `doOnComplete` isn't called then.
engine::Routine StartTimer(engine::Component& host, const engine::Clock* clock, ModelItem<int64_t>* cooldown,
                           int64_t endTimestamp, std::function<void()> doOnComplete = {});

}  // namespace foundation
