#pragma once
#include <vector>

#include "game/server/Opponents.h"

namespace server {

// Adjusts the endurance of an opponent's gear. It decides how long the opponent lasts, and so how often heroes win. The
// more stars they have, the harder it gets:
//
// | Stars | A typical hero wins |
// |-------|---------------------|
// |     0 | four of five fights |
// |    20 | two of three fights |
// |    40 | every other fight   |
//
// Opponents also have the endurance of their level. This can't be adjusted, so the gear has to make up for it.
void AdjustEndurance(std::vector<online::SlotDto>& slots, float enduranceOfLevel, const Matchup& matchup);

}  // namespace server
