#pragma once

// The hero keeps fighting while the program is closed or in the background. When the player returns, the hero gets what
// they have won in that time. After a long time away, there is also a report, which the player reads in the hall.
namespace flow {

// Call when the session is created. From then on, this also notices when the player resumes a paused game.
void InitOfflineProgress();

// The player leaves. Call this before saving, because the save contains the time.
void BeginTimeAway();

// Gives the hero what they have won since the player left, unless that has already been done. The hall calls this when
// it opens.
void GrantOfflineProgress();

// The hall calls this when it has time for the report. Returns false if there is none.
bool ShowOfflineReport();

}  // namespace flow
