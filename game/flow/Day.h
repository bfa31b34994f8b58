#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// Things that renew every day. A game may stay open for a week, so they can't wait for the next start.
void UpdateDailyTasks();  // daily quests, login streak and tokens; may be called anywhere
void CheckForNewDay();    // everything that is daily; called when the player enters the hall

// Updates the tasks every hour and as soon as a new day begins, so that the day counts for players who leave soon. In
// the hall it updates everything, so that players who stay there miss nothing.
engine::Routine CheckForNewDayHourly(engine::Component& host);

}  // namespace flow
