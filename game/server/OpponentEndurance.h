#pragma once
#include "game/online/ArenaRecords.h"

namespace server {

struct Matchup {
  online::CharacterType Hero{};
  online::CharacterType Opponent{};
  int Level = 1;  // of both
  int Stars = 0;  // of the hero
};

// An opponent's endurance decides how long it lasts, and so how often heroes win. The more stars they have, the harder
// it gets:
//
// | Stars | A typical hero wins |
// |-------|---------------------|
// |     0 | four of five fights |
// |    20 | two of three fights |
// |    40 | every other fight   |
//
// An opponent has endurance from its level and from its gear. Only that of the gear can be adjusted. This function does
// so for one piece of gear, which has the endurance `ofGear`. `ofLevel` is the endurance from the level, divided by the
// number of pieces.
float AdjustEndurance(float ofGear, float ofLevel, const Matchup& matchup);

}  // namespace server
