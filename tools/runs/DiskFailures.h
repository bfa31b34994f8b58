#pragma once

namespace runs {

// A player continues with an older version's save, buys a few things and leaves. Repeats this twice for each of `count`
// changes to their files, spread over all of them: with the program killed at that change, and with the disk full from
// then on. When the player returns, they must have their hero, and everything they paid for exactly once. Returns how
// often that failed.
int TestDiskFailures(int count);

}  // namespace runs
