#pragma once
#include <algorithm>

namespace loading {

// How much of a queue's loading bar is full, from 0 to 1. The bar never goes back. When modules are added, it stays
// where it is, and everything that remains to be loaded shares the rest of it.
//
// For example, a queue has two modules of the same weight. After the first one, the bar is at 50 %. Now a third module
// is added. The bar is then at 75 % after the second one, and at 100 % after the third.
class LoadingBar {
 public:
  void Restart() { progress = 0; }

  // Call after modules were added. `remainingWeight` is that of everything that has yet to be loaded.
  void ShareRest(float remainingWeight) {
    const bool wasFull = progress == 1;
    if (wasFull) progress = 0;
    sharedFrom = progress;
    sharedWeight = remainingWeight;
  }

  // Returns the new progress.
  float Update(float remainingWeight) {
    const float loadedPart = 1 - remainingWeight / sharedWeight;
    progress = std::max(progress, sharedFrom + (1 - sharedFrom) * loadedPart);
    return progress;
  }

 private:
  float progress = 0;
  // From this progress on, the bar has been shared by modules of this weight.
  float sharedFrom = 0;
  float sharedWeight = 0;
};

}  // namespace loading
