#pragma once
#include "engine/scene/Routine.h"

namespace flow {

// The hero keeps fighting while the program is closed or in the background.
void InitOfflineProgress();
void BeginOfflineProgress();  // called before the last save
bool GrantOfflineProgress();  // called when the player is back; true if there is a report for the hall
bool ShowOfflineProgress();   // shows that report; false if there is none

// Gives the time server a moment to answer. Without an answer, the device's clock is used.
engine::Routine WaitForServerTime(engine::Component& host);

}  // namespace flow
