#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// What comes again from day to day. A game may stay open for a week, so nothing waits for the next start.
void LookAtTasks();  // wherever the hero is
void LookAtDay();    // at all of it: whenever the hall is entered

// Of play, and once a day begins: it counts, however soon he leaves. Whoever stays in the hall finds there what he
// would find if he came in.
engine::Routine LookEachHour(engine::Component& host);

}  // namespace flow
