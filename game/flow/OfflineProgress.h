#pragma once
#include "engine/scene/Routine.h"

// The hero keeps fighting while the program is closed or in the background. When the player returns, the hero gets what
// they have won in that time. After a long time away, there is also a report, which is shown in the hall.
namespace flow {

// Call when the player leaves, before saving: the save contains the time.
void BeginTimeAway();

// Call when the session is created. From then on, players who resume a paused game are taken to the hall if there is a
// report for them.
void InitOfflineProgress();

// Gives the hero what they have won since the player left. If they have got it already, this does nothing. Returns
// whether there is a new report for the hall.
bool GrantOfflineProgress();

// Shows the report. Returns false if there is none.
bool ShowOfflineProgress();

// Gives the time server a moment to answer. Without an answer, the device's clock is used.
engine::Routine WaitForServerTime(engine::Component& host);

}  // namespace flow
