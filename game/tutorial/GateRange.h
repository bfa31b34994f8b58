#pragma once
#include <limits>
#include <map>

#include "game/app/Gates.h"
#include "game/tutorial/Step.h"

namespace tutorial {

// Gates lock the features that the lessons have yet to introduce. Each gate opens when the tutorial reaches a certain
// step. Most then stay open for good; others only until a later step is over. Since the numbers of steps grow with the
// player's progress, that is a range of numbers.
struct GateRange {
  int first = 0;                               // the step that opens the gate
  int last = std::numeric_limits<int>::max();  // the last step during which it is open
  int level = 0;                               // the hero level that the player needs for the lesson on the feature
  bool Has(int step) const { return step >= first && step <= last; }
};

std::map<app::Gate, GateRange> GateRanges(const std::vector<Step>& steps);

// Opens and closes all gates for the current step. `progress` is its number, or that of the step that a popup has
// interrupted.
void SetGates(app::Gates& gates, const std::map<app::Gate, GateRange>& ranges, const Step& step, int progress);

}  // namespace tutorial
