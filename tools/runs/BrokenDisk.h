#pragma once

namespace runs {

// A player continues with an older version's save, buys a few things and leaves. This is repeated for `places` of the
// changes to their files, spread over all of them: once the program is killed at that change, once the disk is full
// from then on. Whenever the player returns, they must have their hero, and everything they paid for exactly once.
// Returns how often that failed.
int BreakDisk(int places);

}  // namespace runs
