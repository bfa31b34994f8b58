#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// The hero keeps fighting while the program is closed or in the background.
void FollowTimeAway();
void LeaveHero();    // called before the last save
bool PayTimeAway();  // called when the player is back; true if they were away long enough for a report in the hall
bool TellTimeAway();

// Gives the time server a moment to answer. Without an answer, the device's clock is used.
engine::Routine AwaitTime(engine::Component& host);

}  // namespace flow
