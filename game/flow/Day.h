#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// What comes again from day to day. A game may stay open for a week, so nothing waits for the next start.
void LookAtTasks();  // once an hour
void LookAtDay();    // at all of it, whenever the hall is entered

engine::Routine LookEachHour(engine::Component& host);  // of play

}  // namespace flow
