#pragma once
#include "engine/scene/Routine.h"

// The hero keeps fighting while the program is closed or in the background. These functions are called in this order:
namespace flow {

// 1. When the player leaves. Call it before saving, because the save contains the time.
void BeginTimeAway();

// 2. When the session is created. From then on, this also notices when a paused game resumes, and takes the player to
// the hall if there is something to report.
void InitOfflineProgress();

// 3. When the player enters the hall or resumes the game. Gives the hero what they have won. Returns true if there is a
// report for the hall.
bool GrantOfflineProgress();

// 4. When the hall has time for the report. Returns false if there is none.
bool ShowOfflineProgress();

// Gives the time server a moment to answer. Without an answer, the device's clock is used.
engine::Routine WaitForServerTime(engine::Component& host);

}  // namespace flow
