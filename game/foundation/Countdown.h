#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/DateTime.h"
#include "engine/scene/Routine.h"
#include "game/foundation/ModelItem.h"

namespace foundation {

// Counts the seconds that are left until a moment (Unix seconds): at once, then each second, down to 0. The action
// follows a second later. With the moment in the past nothing happens at all. Clock and cooldown must outlive the
// host's object, or the routine be stopped before; then the action is left out.
engine::Routine StartTimer(engine::Component& host, const engine::Clock* clock, ModelItem<int64_t>* cooldown,
                           int64_t endTimestamp, std::function<void()> doOnComplete = {});

}  // namespace foundation
