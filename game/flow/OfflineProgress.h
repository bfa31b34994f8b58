#pragma once
#include "engine/scene/Routine.h"

// The hero keeps fighting while the program is closed or in the background. When the player returns, the hero gets what
// they have won in that time. After a long time away, there is also a report, which waits until the player is in the
// hall.
//
// The functions are in the order in which they are called.
namespace flow {

// The player leaves. Call this before saving, because the save contains the time.
void BeginTimeAway();

// The player has started the game again. Their progress depends on the time, so this gives the time server a moment to
// answer. Without an answer, the device's clock is used. `host` runs the routine.
engine::Routine WaitForServerTime(engine::Component& host);

// The session is created. The progress is granted when the player enters the hall.
//
// If the game was only paused, there is no new session. So from now on, this also notices when the player resumes the
// game. It then waits for the server's time and grants the progress by itself. If there is a report, it takes the
// player to the hall, unless that would interrupt something important, such as a boss fight.
void InitOfflineProgress();

// The player enters the hall. Gives the hero what they have won since the player left, unless that has already been
// done. Returns whether this has led to a report.
bool GrantOfflineProgress();

// The hall has time for the report. Returns false if there is none.
bool ShowOfflineReport();

}  // namespace flow
