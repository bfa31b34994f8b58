#pragma once
#include "game/server/Opponents.h"

namespace server {

// How much endurance an opponent has, relative to a typical hero of the same class and level. It decides how long the
// opponent lasts, and so how often heroes win. The more stars they have, the harder it gets:
//
// | Stars | A typical hero wins |
// |-------|---------------------|
// |     0 | four of five fights |
// |    20 | two of three fights |
// |    40 | every other fight   |
float RelativeEndurance(const Matchup& matchup);

}  // namespace server
