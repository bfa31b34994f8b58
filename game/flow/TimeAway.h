#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// The hero fights on while the program is closed, and while the player has left its window.
void FollowTimeAway();
void LeaveHero();    // before what is saved last
bool PayTimeAway();  // as soon as he is played again; whether it was so long that the hall tells of it
bool TellTimeAway();

// A time server is given a moment to answer. Without it the device's clock serves.
engine::Routine AwaitTime(engine::Component& host);

}  // namespace flow
