#pragma once

namespace runs {

// A player takes over the save of an older version, buys a few things and leaves. At so many changes to his files,
// spread over all of them, the program is killed, and at as many others the disk is full from then on. Whenever he
// comes back he has his hero and what he has paid for, once. Returns how often that failed.
int BreakDisk(int places);

}  // namespace runs
