#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// Shows the news in the hall one at a time: the report of offline progress, rewards, places that have just opened, and
// a special offer. Each waits until no other window is open. Runs for a single visit: it is stopped when the player
// leaves the hall.
engine::Routine ShowNews(engine::Component& flow);

}  // namespace flow
