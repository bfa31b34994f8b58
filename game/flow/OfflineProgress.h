#pragma once
#include "engine/scene/Routine.h"

// The hero keeps fighting while the program is closed or in the background. When the player returns, the hero gets what
// they have won in that time. After a long time away, there is also a report, which waits until the player is in the
// hall.
namespace flow {

// 1. Call when the player leaves, before saving: the save contains the time.
void BeginTimeAway();

// 2. Call when the session is created. From then on, this also notices when the player resumes a paused game. It then
// grants the progress by itself, and takes the player to the hall if there is a report.
void InitOfflineProgress();

// 3. Call when the player enters the hall. Gives the hero what they have won since the player left, unless that has
// already been done. Returns whether this has led to a report.
bool GrantOfflineProgress();

// 4. Call when the hall has time for the report. Returns false if there is none.
bool ShowOfflineReport();

// Call before 2 and 3. Gives the time server a moment to answer; without an answer, the device's clock is used. `host`
// runs the routine.
engine::Routine WaitForServerTime(engine::Component& host);

}  // namespace flow
