#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// What comes again from day to day. A game may stay open for a week, so nothing waits for the next start.
void LookAtTasks();  // wherever the hero is
void LookAtDay();    // at all of it: whenever the hall is entered

// Looks at the tasks each hour, and when a day begins: it counts then, however soon he leaves. In the hall it looks at
// all, so that who stays there finds what he would find if he came in.
engine::Routine LookEachHour(engine::Component& host);

}  // namespace flow
